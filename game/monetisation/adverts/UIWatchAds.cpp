/*
 * Shows the day's ladder of videos, plays a video on request and pays its step. OnShow builds the
 * rows, starts UpdateUi once a second and asks for a video after a short delay if no pause is
 * running. A watched video goes through OnWatched, which saves count and reward first, then
 * through PlayStep and ShowReward, which only show what has been saved. The blocker and
 * isPlayAnimation_ keep taps and redraws out of that animation.
 */
#include "game/monetisation/adverts/UIWatchAds.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/rewards/UIRewardBoxData.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIWatchAds);

void UIWatchAds::OnShow() {
  UIPopup::OnShow();
  blocker->SetActive(false);
  // The rows must exist before UpdateUi starts, because a new day makes it call ShowProgress,
  // which indexes them.
  Init();
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UIWatchAds::UpdateUi}, 0, 1);
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, -2, true, false);
  CheckWatchAdsWhenOpen();
}

void UIWatchAds::Init() {
  itemNormal->node().SetActive(false);
  // One row more than the table has: five configured steps make six rows, and the sixth stands for
  // everything beyond them.
  for (size_t i = 0; i <= TableWatchAds::Get().configNormal.size(); ++i) {
    WatchAdsItem* item = World::Instantiate(itemNormal.Get(), scroll->content.Get());
    item->node().SetActive(true);
    listWatchAdsItem_.push_back(item);
  }
  ShowProgress();
}

void UIWatchAds::ShowProgress() {
  int progress = WatchAdsManager::GetWatchAdsProgress(), index = 0;
  std::vector<WatchAdsData> steps = TableWatchAds::Get().configNormal;
  WatchAdsData beyond;
  beyond.type = 1;
  beyond.progress_number = std::to_string(steps.size()) + "+";
  steps.push_back(beyond);
  for (const WatchAdsData& step : steps) {
    bool isLast = &step == &steps.back();
    listWatchAdsItem_[static_cast<size_t>(index)]->Init(step, isLast, index, progress);
    ++index;
  }
  Layout::Rebuild(*scroll->content);
  // Scrolls to the step watched last. With six rows, progress 0 and 1 give row 0, progress 3 gives
  // row 2, and progress 9 stays at row 5.
  int shown = std::clamp(progress, 1, index) - 1;
  scroll->ScrollTo(listWatchAdsItem_[static_cast<size_t>(shown)]->node());
}

void UIWatchAds::UpdateUi() {
  int today = WatchAdsManager::GetTimeRemaingReset();
  if (today < 1) {
    WatchAdsManager::ResetNewDay();
    // A redraw would set bars and highlights to their final state while PlayStep is still moving
    // them.
    if (!isPlayAnimation_) ShowProgress();
  }
  txtReset->SetText(GameUtils::GetTimeStringFormat2(today));
  int pause = WatchAdsManager::GetTimeCoolDownWatch();
  groupAvailable->SetActive(pause < 1);
  groupCooldown->SetActive(pause > 0);
  if (pause > 0)
    I18nExtension::SetTextI18n(txtCooldown.Get(), "Popup/watch_ads_available_after",
                               {{"TIME", GameUtils::GetTimeString(pause)}});
}

// --- watching

// Whoever comes for a video gets it without a second tap.
void UIWatchAds::CheckWatchAdsWhenOpen() {
  blocker->SetActive(true);
  Tween::Delay(this, 1, [this] {
    blocker->SetActive(false);
    // By now UpdateUi has set the groups, so a running pause is seen here and no video is asked
    // for.
    if (groupAvailable->activeSelf()) OnClickBtnWatchAds();
  }).UseRealTime();
}

void UIWatchAds::OnClickBtnWatchAds() {
  GameAnalytics::TrackEvent("CLICK_WATCH_ADS_POPUP_BUTTON",
                            {{"detail", WatchAdsManager::GetWatchAdsProgress()}});
  btnWatch->node().SetActive(false);
  blocker->SetActive(true);
  // Gives the button back after three seconds even if no answer has come from the advert by then.
  release_ = Tween::Delay(this, 3, {this, &UIWatchAds::Release}).UseRealTime();
  RewardedAdvert::Watch(*btnWatch, "WATCH_ADS_NEW", {this, &UIWatchAds::OnWatched},
                        {this, &UIWatchAds::Release});
}

void UIWatchAds::Release() {
  // An early answer must stop the delayed call, or it could free the button in the middle of a
  // later request.
  release_.Kill();
  btnWatch->node().SetActive(true);
  // While a reward plays the blocker stays; ShowReward takes it away at the end.
  if (!isPlayAnimation_) blocker->SetActive(false);
}

// Draws one row of the random table and gives just its first reward; an empty table or row gives
// an empty list, which ShowReward accepts.
static std::vector<GameRewardItem> Surprise() {
  const std::vector<WatchAdsData>& pool = TableWatchAds::Get().configRandom;
  if (pool.empty()) return {};
  const WatchAdsData& drawn = pool[static_cast<size_t>(Random::Range(0, static_cast<int>(pool.size())))];
  return drawn.reward.empty() ? drawn.reward : std::vector<GameRewardItem>{drawn.reward.front()};
}

void UIWatchAds::OnWatched() {
  int steps = static_cast<int>(listWatchAdsItem_.size());
  // Has to be read before CountWatched moves the progress. With six rows, progress 2 pays step 3
  // from row 2, while progress 8 is held at step 6 and draws another surprise.
  int step = std::min(WatchAdsManager::GetWatchAdsProgress() + 1, steps);
  WatchAdsItem& item = *listWatchAdsItem_[static_cast<size_t>(step - 1)];
  std::vector<GameRewardItem> rewards = item.IsOpenEnded() ? Surprise() : item.data.reward;
  WatchAdsManager::CountWatched();
  GameUtils::SaveListGameRewardItem(rewards, false, {{"change_type", "WATCH_ADS_NEW"}, {"detail", step}},
                                    GATrackingItemType::ADS);
  GameAnalytics::TrackEvent("WATCH_ADS_SUCCESS_NEW", {{"detail", step}});
  AchievementManager::CountWatchAds();
  PlayStep(step, rewards);
  UpdateUi();
}

void UIWatchAds::PlayStep(int step, const std::vector<GameRewardItem>& rewards) {
  isPlayAnimation_ = true;
  blocker->SetActive(true);
  WatchAdsItem& item = *listWatchAdsItem_[static_cast<size_t>(step - 1)];
  scroll->ScrollTo(item.node());
  // The rewards are copied into the callbacks, since the caller's list is gone when the animation
  // ends; the row is held by reference and has to outlive it.
  Action<> turn(this, [=, this, &item] {
    item.PlayRotateAnim({this, [=, this, &item] { ShowReward(item, rewards); }});
  });
  if (step == 1) return turn();
  // The bar leading to a step belongs to the row before it: for step 3 the bar of row 1 fills,
  // then row 2 turns. Step 1 has no bar before it.
  listWatchAdsItem_[static_cast<size_t>(step - 2)]->PlayAnimSlider(turn);
}

void UIWatchAds::ShowReward(WatchAdsItem& item, const std::vector<GameRewardItem>& rewards) {
  isPlayAnimation_ = false;
  // The video is counted already, so progress is also the index of the next row: after step 3, row
  // 3 lights up. After the last row there is none to light.
  int next = WatchAdsManager::GetWatchAdsProgress();
  if (next < static_cast<int>(listWatchAdsItem_.size()))
    listWatchAdsItem_[static_cast<size_t>(next)]->SetHighLight(true);
  Action<> done(this, [this] {
    blocker->SetActive(false);
    CurrencyManager::RaiseCurrencyEvent();
  });
  // Without a reward no effect would call done, and the blocker would stay.
  if (rewards.empty()) return done();
  if (!item.IsOpenEnded())
    return EffectUtil::CreatOneItemReward(rewards.front(), &node(), &item.rewardItem->node(), done);
  UIRewardBoxData box;
  box.rewards = rewards;
  box.addReward = false;  // it is the player's already
  box.onClaim = done;
  UIUtils::CreatBoxAuto({0.5f, 0.5f, 1}, item.node().WorldPosition(), {0, -1.24f, 1}, 1.5f,
                        {this, [box] { UIUtils::CreatRewardBox(box); }});
}
