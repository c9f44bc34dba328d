/*
 * Lists the ocean event's offers and shows the prize after an exchange. A tap goes to
 * ExchangeManager::Exchange; on success the item fires ExchangeItemChangeEvent, on which the
 * controller sorts the list again and opens the prize panel, and then FishCardChangeEvent, on
 * which the items refresh. The balance events wait until the panel has been closed.
 */
#include "game/events/stages/ocean/ExchangeController.h"

#include "game/core/EventManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/widgets/Bounce.h"

namespace EventOcean::ExchangeTab {

COMPONENT_AS(ExchangeItem, OceanExchangeItem);
COMPONENT_AS(ExchangeController, OceanExchange);

void ExchangeItem::OnCreate() {
  btnExchange->AddListener({this, &ExchangeItem::OnClickBtnExchange});
  btnExchangeDis->AddListener({this, &ExchangeItem::OnClickBtnExchangeDis});
  EventManager::Subscribe(this, &ExchangeItem::OnCards);
}

void ExchangeItem::Init(const ExchangeItemConfig& item) {
  // Kept as a copy, because sorting moves the entries of the shared list about.
  exchangeItem_ = item;
  // An offer must have at least one reward, as at throws on an empty list. Only the first is shown
  // and granted.
  const GameRewardItem& reward = item.exchangedItem.at(0);
  imgReward->SetSprite(CommonResources::GetCommonAtlasSprite(reward.GetIconName()));
  txtNumReward->SetText(UIUtils::GetRewardText(reward.number, reward.type));
  txtNumFishCard->SetText("x" + std::to_string(item.requiredFishCard));
  Refresh();
}

void ExchangeItem::Refresh() {
  int status = ExchangeManager::GetStatus(exchangeItem_);
  // With 5 chances of which 2 are used, the text reads 3/5.
  int left = exchangeItem_.chance - DataManager::Get().ocean.GetExchangeChance(exchangeItem_.id);
  txtNumChance->SetText(std::to_string(left) + "/" + std::to_string(exchangeItem_.chance));
  bool isOut = status == ExchangeManager::OUT_OF_CHANCE;
  // The status has one of three values, so exactly one of the three buttons is active.
  btnExchange->node().SetActive(status == ExchangeManager::EXCHANGEABLE);
  btnExchangeDis->node().SetActive(status == ExchangeManager::UNEXCHANGEABLE);
  btnOutOfChance->SetActive(isOut);
  txtChanceLeft->SetActive(!isOut);
  txtNumChance->node().SetActive(!isOut);
  txtRunOutOfChance->SetActive(isOut);
}

void ExchangeItem::OnClickBtnExchange() {
  const GameRewardItem reward = exchangeItem_.exchangedItem.at(0);
  // Exchange checks the offer again and may refuse; then there is no sound and no event.
  if (!ExchangeManager::Exchange(exchangeItem_)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  EventManager::Fire(ExchangeItemChangeEvent{reward.number, static_cast<int>(reward.type)});
  EventManager::Fire(FishCardChangeEvent{});
}

void ExchangeItem::OnClickBtnExchangeDis() {
  OceanController::Tip(btnExchangeDis->node(), "AmazingOcean/txt_exchange_dis2");
}

void ExchangeController::OnStart() {
  btnCloseConvertAnim->AddListener({this, &ExchangeController::OnClickBtnClose});
  EventManager::Subscribe(this, &ExchangeController::OnExchange);
  // Sorted before the list is filled, so the offers that can be had stand first from the start.
  ExchangeManager::SortExchangeItemsByChancesUsed();
  scrollView->Fill("exchange_item", ExchangeManager::exchangeItems, &ExchangeItem::Init);
}

void ExchangeController::OnExchange(ExchangeItemChangeEvent event) {
  // The cards are already taken and the chance is counted, so any offer's status may have changed,
  // not just that of the one exchanged.
  ExchangeManager::SortExchangeItemsByChancesUsed();
  scrollView->RefreshAllShown();
  auto type = static_cast<RewardType>(event.rewardType);
  imgConvertDone->SetSprite(CommonResources::GetCommonAtlasSprite(
      GameRewardItem::GetIconName2(type, GameUtils::GetNewestRegionId())));
  txtNumConvertDone->SetText(UIUtils::GetRewardText(event.rewardAmount, type));
  convertDoneAnim->parent()->MoveToLast();  // above the popup's cross
  convertDoneAnim->SetActive(true);
  // Starts at half size, then swings past full size to 1.1, back to 0.95 and settles at 1 in about
  // half a second.
  rootConvertDone->SetScale(0.5f);
  Bounce(rootConvertDone.Get(), {{1.1f, 0.16f}, {0.95f, 0.16f}, {1, 0.16f}});
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
}

void ExchangeController::OnClickBtnClose() {
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  // The panel swells to 1.5 and shrinks to nothing, and is switched off only after that, or the
  // movement would not be seen.
  Bounce(rootConvertDone.Get(), {{1.5f, 0.16f}, {0, 0.23f}})
      .OnComplete({this, [this] {
                     convertDoneAnim->SetActive(false);
                     Foreground::LetPlayerLook(scrollView->node());  // whoever taps on buys nothing
                     // Exchange saved the prize long before this. Listeners to the balances hear
                     // of it now, when the panel no longer covers the screen.
                     ExchangeManager::FireEventsOnExchangeDone();
                   }});
}

}  // namespace EventOcean::ExchangeTab
