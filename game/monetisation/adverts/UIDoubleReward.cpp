/*
 * Shows a reward beside its double and turns the player's choice into one of two actions run on
 * hiding, with isClaim_ letting only the first outcome, a watched video or a close, take effect.
 */
#include "game/monetisation/adverts/UIDoubleReward.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"

COMPONENT(UIDoubleReward);

void UIDoubleReward::InitData(Action<> whenDoubled, Action<> whenNot, const std::string& place,
                              const std::vector<GameRewardItem>& rewards) {
  onX2_ = std::move(whenDoubled);
  onNoX2_ = std::move(whenNot);
  trackingFunction_ = place;
  uiCurrentReward->SetUIData(rewards, false, 0.8f);
  std::vector<GameRewardItem> doubled = rewards;
  for (GameRewardItem& reward : doubled) reward.number *= 2;
  uiRewardX2->SetUIData(doubled, false, 1);
}

void UIDoubleReward::OnClickBtnX2() {
  RewardedAdvert::Watch(*btnX2, trackingFunction_, {this, &UIDoubleReward::OnWatched});
}

void UIDoubleReward::OnWatched() {
  if (std::exchange(isClaim_, true)) return;
  SetOnHideCallBack(onX2_);
  AchievementManager::CountWatchAds();
  // The base class is called directly, because this class's own OnClickBtnClose would find
  // isClaim_ set and return without closing.
  UIPopup::OnClickBtnClose();
}

void UIDoubleReward::OnClickBtnClose() {
  if (std::exchange(isClaim_, true)) return;
  SetOnHideCallBack(onNoX2_);
  UIPopup::OnClickBtnClose();
  GameAnalytics::TrackEvent(trackingFunction_ + "Cancel");
}
