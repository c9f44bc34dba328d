/*
 * Drives the shop card for the free gems: a tap claims them through FreeGemManager, and a tick
 * each second swaps the button for the countdown and back. All state is read anew from the
 * manager, so the card keeps none of its own.
 */
#include "game/monetisation/shop/FreeGemItem.h"

#include "game/core/TimerExtensions.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/monetisation/shop/FreeGemManager.h"

COMPONENT(FreeGemItem);

void FreeGemItem::OnStart() {
  btnFree->AddListener({this, [this] {
                          FreeGemManager::Claim();
                          // Swaps the button for the timer right away, not up to a second later.
                          Tick();
                        }});
  const auto& gems = TableFreeGem::Get().reward;
  // The label names the first reward alone; with an empty table it keeps the text it has.
  if (!gems.empty()) txtFreeAmount->SetText("+" + std::to_string(gems[0].number));
}

void FreeGemItem::OnEnable() {
  // Draws the state at once, which is why the repeat below starts after a second.
  Tick();
  TimerExtensions::InvokeRepeatingSafe(this, {this, &FreeGemItem::Tick}, 1, 1);
}

void FreeGemItem::Tick() {
  int seconds = FreeGemManager::GetTimeLeft();
  btnFree->node().SetActive(seconds < 1);
  timerRoot->SetActive(seconds >= 1);
  if (seconds >= 1) txtTime->SetText(GameUtils::GetTimeStringFormat3(seconds));
}
