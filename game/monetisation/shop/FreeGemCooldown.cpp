/*
 * Switches between the mark for free gems that are ready and the time until they are, redrawn each
 * second and also at once when a claim is announced.
 */
#include "game/monetisation/shop/FreeGemCooldown.h"

#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/data/GameUtils.h"
#include "game/monetisation/shop/FreeGemManager.h"

COMPONENT(FreeGemCooldown);

void FreeGemCooldown::OnEnable() {
  EventManager::Subscribe(this, &FreeGemCooldown::OnClaim);
  TimerExtensions::InvokeRepeatingSafe(this, {this, &FreeGemCooldown::RefreshUI}, 0, 1);
}

void FreeGemCooldown::RefreshUI() {
  int seconds = FreeGemManager::GetTimeLeft();
  // Below 1 covers both a time that has run out and the -1 of a player who has taken none yet, as
  // in CanShowShopNotiIcon.
  freeRoot->SetActive(seconds < 1);
  timerRoot->SetActive(seconds >= 1);
  if (seconds >= 1) txtTime->SetText(GameUtils::GetTimeStringFormat3(seconds));
}
