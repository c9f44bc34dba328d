/*
 * Sells more of something that grows back, for gems or for a watched video. Subclasses describe
 * the goods in GetRefill; the popup asks for that description anew at each tick and tap, as the
 * amount may have changed by growing back. ShowState turns it into buttons and a message,
 * Refill::Buy does the payment for gems, and a video gives its amount in a callback that can
 * outlast the popup.
 */
#include "game/monetisation/shop/RefillPopup.h"

#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"

bool Refill::Buy() const {
  // Checks everything before anything is changed, so a false leaves gems and goods as they were.
  if (ForGems() < 1 || CurrencyManager::GetGem() < price) return false;
  // A copy, since Buy is const and the place of the purchase is added to it.
  AnalyticData data = about;
  data["location"] = GameAnalytics::GetTrackingLocation();
  data["hotel"] = GamePlay::Whereabouts::currentRes;
  data["level_format"] = GameAnalytics::GetLevelFormat();
  // The amount is cut to the room but the price is not: with 5 per purchase and room for 3, three
  // are given for the full price.
  give(ForGems());
  CurrencyManager::CostGem(price, data);
  return true;
}

void RefillPopup::InitEvents() {
  btnBuy->AddListener({this, &RefillPopup::OnClickBtnBuy});
  btnWatch->AddListener({this, &RefillPopup::OnClickBtnWatch});
}

void RefillPopup::OnShow() {
  UIPopup::OnShow();
  txtCost->SetText(std::to_string(GetRefill().price));
  TimerExtensions::InvokeRepeatingSafe(this, {this, &RefillPopup::ShowState}, 0, 1);
}

void RefillPopup::ShowState() {
  Refill refill = GetRefill();
  // A number of 0 hides the button; so one value decides both whether it is offered and what it
  // says.
  auto show = [](const Ref<Button>& button, const Ref<Text>& label, int number) {
    button->node().SetActive(number > 0);
    label->SetText("+" + std::to_string(number));
  };
  show(btnBuy, txtNumBuy, refill.ForGems());
  // The video needs an advert that is ready as well as room. Its amount, unlike the one for gems,
  // is not cut to the room.
  show(btnWatch, txtNumWatch, AllAdsManager::Instance().IsCanShowRewardedVideo() ? refill.ForVideo() : 0);
  int unlimited = refill.grows.UnlimitedSeconds();
  // The order matters: unlimited play goes before full, and the time until the next one is named
  // when neither holds.
  const char* message = unlimited > 0 ? refill.unlimited : refill.grows.IsFull() ? refill.full : refill.soon;
  // The time matches the message chosen above. A time left below zero is shown as 00:00.
  std::string time = unlimited > 0
                         ? GameUtils::GetTimeStringFormat(unlimited)
                         : GameUtils::GetTimeString("%mm:%ss", std::max(refill.grows.SecondsLeft(), 0));
  I18nExtension::SetTextI18n(txtMessage.Get(), message, {{"TIME", time}});
}

void RefillPopup::OnClickBtnBuy() {
  Refill refill = GetRefill();
  // One may have grown back since the last tick and filled the room; the buttons are then brought
  // up to date and nothing is sold.
  if (refill.ForGems() < 1) return ShowState();
  // There is something to buy, as was just checked, so a false here means too few gems, and more
  // are offered.
  if (!refill.Buy()) return UIUtils::OfferGems(refill.price);
  OnClickBtnClose();
}

void RefillPopup::OnClickBtnWatch() {
  Refill refill = GetRefill();
  if (refill.ForVideo() < 1) return ShowState();
  // Whoever has watched it gets them, though the popup may have closed and some grown back meanwhile.
  Action<> onWatched = [give = refill.give, number = refill.perVideo, popup = Ref<RefillPopup>(this)] {
    give(number);
    AchievementManager::CountWatchAds();
    ChapterManager::CountWatchAds("normal");
    if (popup) popup->OnClickBtnClose();
  };
  // The tap is tracked only if the advert was really asked for and this refill has a name for it.
  bool isAsked = RewardedAdvert::Watch(*btnWatch, refill.video, onWatched);
  if (isAsked && refill.videoClick) GameAnalytics::TrackEvent(refill.videoClick);
}
