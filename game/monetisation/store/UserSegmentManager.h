#pragma once

#include <string>

#include "engine/object/Singleton.h"

// Sorts the player by spending and advert-watching, and counts the days of play.
class UserSegmentManager : public SingletonPersistent<UserSegmentManager> {
 public:
  void CountAdsRewardView(double revenue);
  void CountAdsInterstitialView(double revenue);
  void CountAdsAppOpenView(double revenue);
  void CountAdsRewardFree();
  void CountIAPBuy(double price);
  std::string GetCountAdsPropertyFormat();

  int GetDailyLoginCount();
  std::string GetCurrentUserSegment();
  bool CheckChangeSegment();
  void CheckResetNewDay();
  // When this saved game was begun, which tells it from others.
  static void SetFirstTimeOpen();
  static std::string GetFirstTimeOpen();
  void SetLastTimeOpen();
  std::string GetTierByCountry(const std::string& countryCode);
};
