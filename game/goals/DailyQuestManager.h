/*
 * Accepts reports of what the player did and drops them, so no call here changes any state and
 * their order does not matter.
 */
#pragma once

#include <memory>
#include <string>

struct TableDailyQuest;

// The daily quests. There are none yet, so nothing counts towards one.
class DailyQuestManager {
 public:
  // The pointer is let go when the call ends.
  static void SetData(std::shared_ptr<const TableDailyQuest>) {}
  static void CountUpgradeItem(int, int, int) {}
  static void CountDecorateItem(int) {}
  static void CountBoostUse(int, const std::string&) {}
  static void CountGemSpend(int) {}
  static void CountBuyBoosterPack() {}
  static void CountWatchAds() {}
  static void CountConnectToFacebook() {}
  static void OnGameWinEvent(int, int, int, int, int) {}
  // Callers that ask before opening the popup are told no.
  static bool HasCompleteTaskToShowPopUp() { return false; }
  static void CheckResetCycle() {}
  static void CheckResetAdsLimit() {}
};
