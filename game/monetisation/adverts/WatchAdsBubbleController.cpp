/*
 * Lets a bubble drift over the map and opens its advert popup on a tap. OnStart shows it if the
 * feature is unlocked and the day's limit is not reached, and RefreshShowOnMap follows the supply
 * of videos afterwards. SetDrifting is the one place that shows or hides it, and starts two
 * independent loops, one sideways and one up and down. The day's count is saved and starts again
 * on the first access of a new day.
 */
#include "game/monetisation/adverts/WatchAdsBubbleController.h"

#include "engine/data/Random.h"
#include "game/data/DailyStamp.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/UIBubbleAds.h"
#include "game/ui/popups/Popups.h"

COMPONENT(WatchAdsBubbleController);

static const InterstitialConditionModel& Rules() {
  return TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry();
}

// Reading may write: on a new day the stamp is renewed and the count set to 0 before it is
// returned.
static int CountToday() {
  constexpr const char* kDay = "bb_ads_today";
  DataCommon& saved = DataManager::Get().common;
  if (DailyStamp::IsNewDay(kDay)) {
    DailyStamp::Set(kDay);
    saved.SetBubbleAdsCountDaily(0);
  }
  return saved.BubbleAdsCountDaily();
}

bool WatchAdsBubbleController::CheckLimitBubbleAdsDaily() {
  // With a limit of 3 the third counted video reaches it; a limit of 0 is reached from the start.
  return CountToday() >= Rules().limit_bubble_ads_daily;
}
void WatchAdsBubbleController::WatchAdsCountBubble() {
  // Going through CountToday makes the first video of a new day count as 1 instead of adding to
  // yesterday's number.
  int count = CountToday() + 1;
  DataManager::Get().common.SetBubbleAdsCountDaily(count);
}

static bool IsUnlocked() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockBubbleAdsMap); }

void WatchAdsBubbleController::OnStart() {
  txtAds->SetActive(Rules().showAdsIconBubbleAdsMap == 1);
  btnBubble->AddListener({this, &WatchAdsBubbleController::OnClickBubble});
  SetDrifting(IsUnlocked() && !CheckLimitBubbleAdsDaily());
}

void WatchAdsBubbleController::RefreshShowOnMap() {
  bool hasVideo = AllAdsManager::Instance().IsCanShowRewardedVideo();
  if (bubble->activeSelf()) {
    if (!hasVideo || !GameUtils::HasInternet()) SetDrifting(false);
  } else if (hasVideo && IsUnlocked()) {
    SetDrifting(true);
  }
}

void WatchAdsBubbleController::SetDrifting(bool isDrifting) {
  // Both loops restart themselves, so the old ones must end first or they would pull at the bubble
  // beside the new ones.
  Tween::KillAllOf(bubble.Get());
  // The rest between two moves is started on the controller, not on the bubble, and so is stopped
  // by itself.
  turning_.Kill();
  bubble->SetActive(isDrifting);
  if (!isDrifting) return;
  MoveToEnd();
  MoveUpDown();
}

void WatchAdsBubbleController::MoveToEnd() {
  bubble->SetLocalPosition(startPos->LocalPosition());
  Tween::LocalMoveX(bubble.Get(), endPos->LocalPosition().x, timeMove)
      .SetEase(Ease::Linear)
      .SetClock(TweenClock::Calm)
      .OnComplete({this, &WatchAdsBubbleController::MoveToEnd});
}

// Up and down by turns, each time by another amount.
void WatchAdsBubbleController::MoveUpDown() {
  isMoveUp_ = !isMoveUp_;
  // The sign changes on every call, so a rise of 70 may be followed by a fall of 60; the height
  // wanders until MoveToEnd puts the bubble back at startPos.
  float by = static_cast<float>(Random::Range(50, 100)) * (isMoveUp_ ? 1 : -1);
  Tween::LocalMoveY(bubble.Get(), bubble->LocalPosition().y + by, timeUpDown)
      .SetEase(Ease::InOutSine)
      .SetClock(TweenClock::Calm)
      .OnComplete({this, [this] {
                     turning_ = Tween::Delay(this, 0.2f, {this, &WatchAdsBubbleController::MoveUpDown});
                   }});
}

void WatchAdsBubbleController::OnClickBubble() {
  // Lowered before the popup opens, so that a video from an earlier tap does not hide the bubble
  // now.
  isWatchAds = false;
  Popups::Open<UIBubbleAds>({this, [this] {
                               if (isWatchAds) SetDrifting(false);
                             }});
}
