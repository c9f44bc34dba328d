#include "game/monetisation/shop/BuyHeartController.h"

#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(BuyHeartController);

// No more than there is room for.
static int Bought() { return std::min(TableGlobal::Get().heartBuyNum, HeartManager::GetRoom()); }

void BuyHeartController::InitEvents() {
  btnBuy->AddListener({this, &BuyHeartController::OnClickBtnBuy});
  btnWatch->AddListener({this, &BuyHeartController::OnClickBtnWatch});
}

void BuyHeartController::OnShow() {
  UIPopup::OnShow();
  txtCost->SetText(std::to_string(TableGlobal::Get().heartCost));
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemHeart);
  TimerExtensions::InvokeRepeatingSafe(this, {this, &BuyHeartController::ShowTime}, 0, 1);
}

void BuyHeartController::ShowTime() {
  bool isFull = HeartManager::IsFull();
  btnBuy->node().SetActive(!isFull);
  btnWatch->node().SetActive(!isFull && AllAdsManager::Instance().IsCanShowRewardedVideo());
  std::string time = GameUtils::GetTimeString("%mm:%ss", std::max(HeartManager::GetTimeRecoverTimeLeft(), 0));
  I18nExtension::SetTextI18n(txtMessage.Get(), isFull ? "buy_heart_full" : "buy_heart_content",
                             {{"TIME", time}, {"NUM", std::to_string(Bought())}});
}

// Nobody pays, or watches, for what there is no room for.
static bool IsFull() {
  bool isFull = HeartManager::IsFull();
  if (isFull) UIUtils::ShowTipPopup({.message = "buy_heart_full", .positionY = -100}, 1.5f);
  return isFull;
}

void BuyHeartController::OnClickBtnBuy() {
  if (IsFull()) return;
  int cost = TableGlobal::Get().heartCost;
  if (CurrencyManager::GetGem() < cost) return UIUtils::OfferGems(cost);
  HeartManager::AddHeart(Bought());
  CurrencyManager::CostGem(cost, {{"change_type", "BUY_HEART"},
                                  {"location", GameAnalytics::GetTrackingLocation()},
                                  {"hotel", GamePlay::Whereabouts::currentRes},
                                  {"level_format", GameAnalytics::GetLevelFormat()}});
  OnClickBtnClose();
}

void BuyHeartController::OnClickBtnWatch() {
  if (IsFull()) return;
  Action<> onWatched(this, [this] {
    HeartManager::AddHeart(TableGlobal::Get().heartRewardVideoNum);
    AchievementManager::CountWatchAds();
    OnClickBtnClose();
  });
  if (RewardedAdvert::Watch(*btnWatch, "HEART_WATCH", onWatched))
    GameAnalytics::TrackEvent("ClickWatchAdsHeart");
}
