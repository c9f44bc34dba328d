/*
 * Runs an offer to go on from its opening to its end. The derived popup names the price, the
 * boosters and the advert; the taps are handled here, and the derived Grant or OnAdvertWatched
 * then calls back into the granting methods, which end in GoOn. Buying, using a booster, starting
 * an advert and closing all look at isPaid_ first, so that once one of them has settled the offer
 * the others do nothing.
 */
#include "game/level_screens/going_on/ContinueOffer.h"

#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/OrdersToWin.h"
#include "game/level_screens/pause/UIEventMissOut.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace GamePlay {

const TableGlobal& ContinueOffer::Global() { return TableGlobal::Get(); }

void ContinueOffer::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

void ContinueOffer::OnStart() {
  UIPopup::OnStart();
  Terms terms = GetTerms();
  numGemNeeded = terms.price;
  txtPrice->SetText(std::to_string(numGemNeeded));
  ShowAmounts();
  AudioManager::Instance().PlayAudio(AudioConstant::Second_Chance);
  btnBuy->AddListener({this, &ContinueOffer::OnClickBtnBuy});
  if (btnAds) btnAds->AddListener({this, &ContinueOffer::OnClickBtnAds});
  // An offer that stands for two boosters cannot be paid with either, so btnUse gets no listener
  // and the number owned is not followed.
  if (terms.boosters.size() != 1) return;
  btnUse->AddListener({this, &ContinueOffer::OnClickBtnUse});
  EventManager::Subscribe(this, &ContinueOffer::OnBoostChange);  // the shop sells them, too
  ShowPayment();
}

void ContinueOffer::ShowPayment() {
  if (isPaid_) return;  // it closes as it was
  int owned = CurrencyManager::GetBoosterQuantity(GetTerms().boosters.front());
  txtNumBoost->SetText(std::to_string(owned));
  // Just one of the two buttons is shown: btnUse with 1 or more owned, btnBuy with 0.
  btnUse->node().SetActive(owned > 0);
  btnBuy->node().SetActive(owned <= 0);
}

// More than one booster in the terms means the special amounts. The label's own text serves as the
// term into which they are put.
void ContinueOffer::ShowAmounts() {
  const TableGlobal& global = Global();
  bool isSpecial = GetTerms().boosters.size() > 1;
  auto show = [](const Ref<Text>& label, int seconds, int guests) {
    if (label)
      I18nExtension::SetTextI18n(label.Get(), label->text,
                                 {{"TIME", std::to_string(seconds)}, {"CUS", std::to_string(guests)}});
  };
  show(txtReward, isSpecial ? global.timeAddNMTSpecial : global.timeAddNMT,
       isSpecial ? global.cusAddNMCSpecial : global.cusAddNMC);
  show(txtAdvert, isSpecial ? global.timeAddNMTAdsSpecial : global.timeAddNMTAds,
       isSpecial ? global.cusAddNMCAdsSpecial : global.cusAddNMCAds);
}

void ContinueOffer::OnClickBtnBuy() {
  if (isPaid_) return;
  // Too few gems lead to the gem offer. isPaid_ is still false then, so the player can come back
  // and tap again.
  if (CurrencyManager::GetGem() < numGemNeeded) return UIUtils::OfferGems(numGemNeeded);
  isPaid_ = true;
  CurrencyManager::CostGem(numGemNeeded, {{"location", ToText(TrackingLocation::GamePlay)},
                                          {"change_type", GetTerms().changeType}});
  Grant();
  CountUse();
}

void ContinueOffer::OnClickBtnUse() {
  if (isPaid_) return;
  isPaid_ = true;
  BoostType booster = GetTerms().boosters.front();
  LevelCharge::TakeBooster(booster, ToString(booster).c_str());
  Grant();
}

void ContinueOffer::CountUse() const { LevelCharge::CountUse(GetTerms().boosters); }

void ContinueOffer::OnClickBtnAds() {
  if (isPaid_) return;
  // The click is tracked only if Watch returns true. The reward does not hang on that but on the
  // callback.
  if (RewardedAdvert::Watch(*btnAds, GetAdvert().place, {this, [this] { StartRoutine(AfterAdvert()); }}))
    GameAnalytics::TrackEvent(GetAdvert().clickEvent);
}

Routine ContinueOffer::AfterAdvert() {
  // The grant changes the level and hides this popup, so it waits until the frame of the callback
  // is over.
  co_await EndOfFrame();
  OnAdvertWatched();
}

// --- what is granted

// The guests to come order what the level still lacks.
static void OrderWhatLacks(const OrdersToWin::Orders& orders) {
  // Without a result the list handed over is empty.
  GamePlayDataManager::Instance().OrderFirst(orders.value_or(std::vector<FoodOrder>()));
}

void ContinueOffer::GoOn() {
  // Payment has set this already, but after an advert it is set only here.
  isPaid_ = true;
  GamePlayManager::ResetPreviousState();
  OnHideAnimation();
}

void ContinueOffer::GrantTime(int seconds) {
  GamePlayManager& level = *GamePlayManager::Instance();
  // The orders are put first before any guest is added or sent, since it is those guests who shall
  // bring them.
  OrderWhatLacks(OrdersToWin::Within(seconds));
  level.AddTimeBySecondChance(seconds);
  level.UnPause();
  GamePlayManager::ResetFinishCountTime();
  GoOn();
  // Comes last, when the seconds are added and the pause has ended. Other kinds of level get no
  // guest from here.
  if (APIManager::IsLevelTime(level.currentLevelData)) level.SpawnCustomer();
}

void ContinueOffer::GrantCustomers(int count) {
  GamePlayManager& level = *GamePlayManager::Instance();
  OrderWhatLacks(OrdersToWin::Make(count));
  level.UnPause();
  // False for guests who are extra; UISecondChance passes true for those who come back.
  level.AddCusBySecondChance(count, false);
  GoOn();
}

void ContinueOffer::GrantBoth(int seconds, int customers) {
  GamePlayManager& level = *GamePlayManager::Instance();
  // Worked out from the number of guests, not from the seconds as in GrantTime.
  OrderWhatLacks(OrdersToWin::Make(customers));
  level.AddTimeBySecondChance(seconds);
  level.UnPause();
  GamePlayManager::ResetFinishCountTime();
  level.AddCusBySecondChance(customers, false);
  GoOn();
}

void ContinueOffer::OnClickBtnClose() {
  if (isPaid_) return;
  // If the bubble about the missed event shows now, this tap is used up by it. isPaid_ stays
  // false, so that a later tap can still close the offer.
  if (UIEventMissOut::Instance() && UIEventMissOut::Instance()->CheckShowBubble()) return;
  // Nothing was paid here: it keeps the buttons from granting anything while the popup hides.
  isPaid_ = true;
  OnHideAnimation();
  // The loss stands before anything moves again: a guest on the way out could still turn it into a win.
  GamePlayManager::Instance()->HandleGameLose();
}

}  // namespace GamePlay
