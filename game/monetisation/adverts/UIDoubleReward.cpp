#include "game/monetisation/adverts/UIDoubleReward.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"

COMPONENT(UIDoubleReward);

void UIDoubleReward::InitData(Action<> whenDoubled, Action<> whenNot, const std::string& place,
                              const std::vector<GameRewardItem>& rewards) {
  onX2 = std::move(whenDoubled);
  onNoX2 = std::move(whenNot);
  trackingFunction = place;
  uiCurrentReward->SetUIData(rewards, false, 0.8f);
  std::vector<GameRewardItem> doubled = rewards;
  for (GameRewardItem& reward : doubled) reward.number *= 2;
  uiRewardX2->SetUIData(doubled, false, 1);
}

void UIDoubleReward::OnClickBtnX2() {
  RewardedAdvert::Watch(*btnX2, trackingFunction, {this, &UIDoubleReward::OnWatched});
}

void UIDoubleReward::OnWatched() {
  if (std::exchange(isClaim, true)) return;
  SetOnHideCallBack(onX2);
  AchievementManager::CountWatchAds();
  UIPopup::OnClickBtnClose();
}

void UIDoubleReward::OnClickBtnClose() {
  if (std::exchange(isClaim, true)) return;
  SetOnHideCallBack(onNoX2);
  UIPopup::OnClickBtnClose();
  GameAnalytics::TrackEvent(trackingFunction + "Cancel");
}
