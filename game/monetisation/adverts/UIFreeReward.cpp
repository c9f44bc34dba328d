/*
 * Pays a reward for a video, with one flow shared by the coin and the gem popup. Each describes
 * itself through GetTrade, which supplies the reward, the video's place and the event names, while
 * the base class shows the amount, requests the video and opens the reward box. OnGiven comes last
 * and lets a popup add its own bookkeeping.
 */
#include "game/monetisation/adverts/UIFreeReward.h"

#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/UIRewardBoxData.h"

COMPONENT(UIFreeCoin);
COMPONENT(UIFreeGem);

void UIFreeReward::OnShow() {
  UIPopup::OnShow();
  Trade trade = GetTrade();
  txtNumber->SetText("+" + std::to_string(trade.reward.number));
  GameAnalytics::TrackEvent(trade.opened);
}

void UIFreeReward::OnClickBtnWatch() {
  RewardedAdvert::Watch(*btnWatch, GetTrade().place, {this, &UIFreeReward::OnWatched});
  GameAnalytics::TrackEvent(GetTrade().clicked);
}

void UIFreeReward::OnWatched() {
  // Built anew instead of kept from OnShow, so the amount, and for coins the current region, are
  // those of the moment the video was earned.
  Trade trade = GetTrade();
  GameAnalytics::TrackEvent(trade.given, trade.analytic);
  UIRewardBoxData box;
  box.rewards = {trade.reward};
  box.restId = -1;
  // The popup stays open beneath the box and closes when the box is claimed, not when the video
  // ends.
  box.onClaim = {this, &UIFreeReward::OnClickBtnClose};
  UIUtils::CreatRewardBox(box, trade.analytic, GATrackingItemType::ADS);
  AchievementManager::CountWatchAds();
  OnGiven();
}

UIFreeReward::Trade UIFreeCoin::GetTrade() const {
  int coins = TableGlobal::Get().numCoinWatchAdsFree;
  return {GameRewardItem(RewardType::Coin, coins, 0, 0, GamePlay::Whereabouts::currentRes,
                         GamePlay::Whereabouts::currentRegion),
          "FreeCoinTopbar",
          "AdsFreeCoinOpen",
          "ClickWatchAdsFreeCoin",
          "AdsFreeCoinTopbar",
          {{"type", "FreeCoinTopbar"}}};
}

UIFreeReward::Trade UIFreeGem::GetTrade() const {
  int gems = TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry().gemWatchAdsIAP;
  return {GameRewardItem(RewardType::Gem, gems),
          "FreeGemIAP",
          "AdsIAPFreeGemOpen",
          "ClickWatchAdsFreeGem",
          "AdsFreeGemIAP",
          {{"change_type", "FreeGemIAP"}}};
}

void UIFreeGem::OnGiven() {
  // Both are recorded as soon as the video is earned, without waiting for the claim.
  WatchAdsManager::CountWatchAdsCloseIAP();
  WatchAdsManager::SetTimeWatchAdsCloseIAP();
}
