#pragma once

// The rules of the videos that pay rewards: the ladder of the day with its pauses, and two other offers that
// are made only so often a day.
class WatchAdsManager {
 public:
  // --- the ladder
  static int GetWatchAdsProgress();  // videos watched today
  static int WatchAdsCount();        // since the last pause
  // Moves on by one; a pause may begin.
  static void CountWatched();
  static int GetTimeCoolDownWatch();  // seconds left of the pause; below 1 there is none
  static bool CanWatchAds() { return GetTimeCoolDownWatch() < 1; }
  static int GetTimeRemaingReset();  // seconds until the ladder begins anew
  static void CheckResetNewDay();
  static void ResetNewDay();

  // --- the double coins of a won level, and the free gems when the shop closes
  static bool CanWatchAdsDoubleCoin();
  static void CountWatchAdsDoubleCoin();
  static void SetTimeWatchAdsDoubleCoin();
  static bool CanWatchAdsCloseIAP();
  static void CountWatchAdsCloseIAP();
  static void SetTimeWatchAdsCloseIAP();
};
