#include "game/events/stages/tours/EventHeartPanel.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(EventHeartPanel);
COMPONENT(UIBuyHeartWT);
COMPONENT(UIBuyHeartTulip);

static std::string TimeOfNext(const EventHearts& hearts) {
  return GameUtils::GetTimeString("%mm:%ss", std::max(hearts.grows.SecondsLeft(), 0));
}

void EventHeartPanel::Begin(const EventHearts& hearts) {
  hearts_ = &hearts;
  btnAddHeart->AddListener([&hearts] { hearts.Offer(); });
  EventManager::Subscribe(this, &EventHeartPanel::OnChange);
  EventManager::Subscribe(this, &EventHeartPanel::OnTourUnlimited);
  EventManager::Subscribe(this, &EventHeartPanel::OnTulipUnlimited);
  UpdateHeartUiLoop();
}

void EventHeartPanel::UpdateHeartUiLoop() {
  if (ticking_.IsAlive()) return;
  ticking_ = Tween::Delay(this, 1).SetLoops(-1).UseRealTime().OnLoop({this, &EventHeartPanel::UpdateHeartUi});
  UpdateHeartUi();
}

void EventHeartPanel::UpdateHeartUi() {
  int unlimited = hearts_->grows.UnlimitedSeconds();
  bool isUnlimited = unlimited > 0, isFull = hearts_->grows.IsFull();
  heartUnlimit->SetActive(isUnlimited);
  heartNormal->SetActive(!isUnlimited);
  txtHeart->node().SetActive(!isUnlimited);
  txtHeart->SetText(std::to_string(hearts_->grows.count()));
  btnAddHeart->node().SetActive(!isUnlimited && !isFull && !hearts_->IsOver());
  if (hearts_->IsOver()) return txtTimeHeart->SetTerm("event_over");
  if (isUnlimited) return txtTimeHeart->SetText(GameUtils::GetTimeStringFormat(unlimited));
  if (!isFull) return txtTimeHeart->SetText(TimeOfNext(*hearts_));
  txtTimeHeart->SetTerm("heart_full");
  ticking_.Kill();
}

void UIBuyHeartEvent::InitEvents() {
  btnBuy->AddListener({this, &UIBuyHeartEvent::OnClickBtnBuy});
  btnWatch->AddListener({this, &UIBuyHeartEvent::OnClickBtnWatch});
}

void UIBuyHeartEvent::OnShow() {
  UIPopup::OnShow();
  txtCost->SetText(std::to_string(Hearts().price()));
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, true);
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UIBuyHeartEvent::ShowTime}, 0, 1);
}

void UIBuyHeartEvent::ShowTime() {
  const EventHearts& hearts = Hearts();
  if (hearts.IsOver()) return OnClickBtnClose();
  bool isFull = hearts.grows.IsFull();
  btnBuy->node().SetActive(!isFull);
  btnWatch->node().SetActive(!isFull && AllAdsManager::Instance().IsCanShowRewardedVideo());
  I18nExtension::SetTextI18n(txtMessage.Get(), isFull ? "buy_heart_full" : "buy_heart_content",
                             {{"TIME", TimeOfNext(hearts)}, {"NUM", std::to_string(hearts.Bought())}});
}

bool UIBuyHeartEvent::HasRoom() {
  if (Hearts().IsOver()) {
    OnClickBtnClose();
    return false;
  }
  bool isFull = Hearts().grows.IsFull();
  if (isFull) UIUtils::ShowTipPopup({.message = "buy_heart_full", .positionY = -100}, 1.5f);
  return !isFull;
}

void UIBuyHeartEvent::OnClickBtnBuy() {
  if (!HasRoom()) return;
  if (!Hearts().Buy()) return UIUtils::OfferGems(Hearts().price());
  OnClickBtnClose();
}

void UIBuyHeartEvent::OnClickBtnWatch() {
  if (!HasRoom()) return;
  // This popup closes when the event ends.
  Action<> onWatched = [&hearts = Hearts(), popup = Ref<UIBuyHeartEvent>(this)] {
    hearts.GiveForVideo();
    AchievementManager::CountWatchAds();
    ChapterManager::CountWatchAds("normal");
    if (popup) popup->OnClickBtnClose();
  };
  RewardedAdvert::Watch(*btnWatch, Hearts().video, onWatched);
}
