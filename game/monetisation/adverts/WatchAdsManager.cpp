/*
 * Keeps the saved counters behind rewarded videos. The ladder has a progress for the day and a
 * second count that leads to a pause; CountWatched raises both, and GetTimeCoolDownWatch ends a
 * pause when it is asked after its time. The two other offers share DailyCap, which compares a
 * count with a limit for the day of its stamp.
 */
#include "game/monetisation/adverts/WatchAdsManager.h"

#include "game/core/DateTimeUtils.h"
#include "game/data/DailyStamp.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"

static constexpr const char* kProgress = "wads_progress";
static constexpr const char* kCount = "wads_count";
static constexpr const char* kPauseEnds = "wads_cooldown";
static constexpr const char* kReset = "wads_timereset_new";

static DataCommon& Saved() { return DataManager::Get().common; }

// --- the ladder

int WatchAdsManager::GetWatchAdsProgress() { return Saved().GetInt(kProgress, 0); }
int WatchAdsManager::WatchAdsCount() { return Saved().GetInt(kCount, 0); }

void WatchAdsManager::CountWatched() {
  Saved().SetInt(kProgress, GetWatchAdsProgress() + 1);
  Saved().SetInt(kCount, WatchAdsCount() + 1);
  // With a cool_down_watch_count of 5, the fifth video since the last pause sets the time at which
  // the next one ends.
  if (WatchAdsCount() < TableWatchAds::Get().cool_down_watch_count) return;
  Saved().SetString(kPauseEnds, DateTime::Now().AddSeconds(TableWatchAds::Get().cool_down_watch).ToString());
}

// Gives -1 when no readable end is saved and 0 when a pause has just been cleared, so callers test
// for below 1.
int WatchAdsManager::GetTimeCoolDownWatch() {
  DateTime end;
  if (!DateTimeUtils::TryParseExact(Saved().GetString(kPauseEnds), end)) return -1;
  int left = end.SecondsSince(DateTime::Now());
  // One that is longer than it can be began while the clock was wrong.
  if (left > 0 && left <= TableWatchAds::Get().cool_down_watch) return left;
  Saved().SetString(kPauseEnds, "");
  // The count starts again with the end of the pause; otherwise the very next video would begin
  // another.
  if (WatchAdsCount() != 0) Saved().SetInt(kCount, 0);
  return 0;
}

int WatchAdsManager::GetTimeRemaingReset() {
  return DateTimeUtils::GetTomorrowTimeStamp().SecondsSince(DateTime::Now());
}

void WatchAdsManager::CheckResetNewDay() {
  if (DailyStamp::IsNewDay(kReset)) ResetNewDay();
}

void WatchAdsManager::ResetNewDay() {
  DailyStamp::Set(kReset);
  Saved().SetString("wads_timereset", "");
  Saved().SetInt(kProgress, 0);
  // The saved end of a pause is not touched, so one that began before midnight runs on into the
  // new day.
  if (WatchAdsCount() != 0) Saved().SetInt(kCount, 0);
}

// --- offers with a daily limit

// A count that holds for the day of its stamp, which comes with the first one.
struct DailyCap {
  const char *count, *time;

  // A limit of -1 means no limit, and without a stamp the offer is free too. With a limit of 2,
  // counts 0 and 1 pass on the stamped day and 2 does not. A stamp of another day resets the count
  // and is renewed here.
  bool IsFree(int limit) const {
    DateTime stamp;
    if (limit == -1 || !DateTimeUtils::TryParseExact(Saved().GetString(time), stamp)) return true;
    if (stamp.Date() == DateTime::Now().Date()) return Saved().GetInt(count, 0) < limit;
    Saved().SetInt(count, 0);
    DailyStamp::Set(time);
    return true;
  }
  // Sets no stamp, so the count limits nothing until Stamp has been called as well.
  void Count() const { Saved().SetInt(count, Saved().GetInt(count, 0) + 1); }
  void Stamp() const {
    // An existing stamp stays, even an old one: replacing it here would hide the change of day
    // from IsFree and keep yesterday's count.
    if (Saved().GetString(time).empty()) DailyStamp::Set(time);
  }
};
static constexpr DailyCap kDoubleCoin{"ad_gw", "ad_gw_t"}, kCloseShop{"ad_iap", "ad_iap_t"};

static const InterstitialConditionModel& Limits() {
  return TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry();
}

bool WatchAdsManager::CanWatchAdsDoubleCoin() { return kDoubleCoin.IsFree(Limits().limitAdsDoubleCoin); }
void WatchAdsManager::CountWatchAdsDoubleCoin() { kDoubleCoin.Count(); }
void WatchAdsManager::SetTimeWatchAdsDoubleCoin() { kDoubleCoin.Stamp(); }

bool WatchAdsManager::CanWatchAdsCloseIAP() {
  // Asked first, so that a locked feature leaves count and stamp as they are.
  return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockAdsIAP) &&
         kCloseShop.IsFree(Limits().limitAdsCloseIAP);
}
void WatchAdsManager::CountWatchAdsCloseIAP() { kCloseShop.Count(); }
void WatchAdsManager::SetTimeWatchAdsCloseIAP() { kCloseShop.Stamp(); }
