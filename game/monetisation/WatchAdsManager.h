#pragma once

// Rewards for watched adverts. There are no adverts yet.
class WatchAdsManager {
 public:
  static bool CanWatchAds() { return false; }
  static void CheckResetNewDay() {}
  static bool CanWatchAdsDoubleCoin() { return false; }
  static void CountWatchAdsDoubleCoin() {}
  static void SetTimeWatchAdsDoubleCoin() {}
};
