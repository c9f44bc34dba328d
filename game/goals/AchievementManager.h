/*
 * Takes the game's reports about achievements and does nothing with them: the methods have empty
 * bodies or a fixed answer, so they can be called at any time and in any order.
 */
#pragma once

#include <memory>
#include <string>

// Declared without its values, which is enough to pass it, as a scoped enum has int beneath it by
// default.
enum class BoostType;
struct LevelData;
struct TableAchievement;

// The achievements. None is counted or shown yet.
class AchievementManager {
 public:
  // Being inline, it is one variable for all files that include this header.
  static inline int idRecommend = -1;  // the achievement to recommend; -1: none

  static void ForceSetAchievement() {}  // after progress was replaced: levels count as reached
  static void CheckUpgradeByRest(int) {}
  static void CountUsingBoost(int) {}
  static void CountUseSpecificBoost(BoostType, int) {}
  static void CountPlayOneLevelPerDay() {}
  static void CountWatchAds() {}
  static void AddSpendCoinUpgrade(int) {}
  static void ResetCache() {}
  static void AddFoodServe(const std::string&) {}
  static void CheckLevelTypeToAddDoubleFood(const LevelData&) {}
  static void OnFinishGameEvent(int) {}
  static void OnGameWinEvent() {}
  static void GameLoseEvent() {}

  // The table is not kept; only the caller's own pointer holds it.
  static void SetDataBaseAchievement(std::shared_ptr<const TableAchievement>) {}
  static void RaiseOnAchievementDataChangeEvent() {}
  static void SortListAchievement() {}
  static bool HasCompleteItem() { return false; }
  static void CheckResetWinLevelInOneDay() {}
  static void CheckResetDailyBonus() {}
};
