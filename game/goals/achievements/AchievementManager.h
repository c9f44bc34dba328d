#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Listeners.h"

enum class BoostType;
struct AchievementData;
struct GameRewardItem;
struct LevelData;
struct TableAchievement;

// Long goals with several steps, each with a reward of its own. Counts what the game reports, tells how far
// the player is, and hands out the rewards. Everything saved is in DataAchievement. Rows with an id below
// have a counter of their own; those of dishes, upgrades, levels and boosters are found by their type.
class AchievementManager {
 public:
  // --- the list
  static std::vector<AchievementData> database;  // nearest to a reward first, as of the last sorting
  static inline int idRecommend = -1;            // the one to announce; -1: none
  static inline Listeners<> OnAchievementDataChangeEvent;
  static void RaiseOnAchievementDataChangeEvent() { OnAchievementDataChangeEvent(); }

  // Leaves out what belongs to features that are shut.
  static void SetDataBaseAchievement(const std::shared_ptr<const TableAchievement>& table);
  static void SortListAchievement();
  static bool HasCompleteItem();  // as of the last sorting
  // A completed step is announced once.
  static void SetRecommendAchievement(int id);
  static void SetRecommendForList();

  // What the current step asks for; 0 when all are claimed.
  static int GetTarget(const AchievementData& row);
  static int GetShownScore(const AchievementData& row);
  static bool CanClaim(const AchievementData& row);
  // Pays the current step and moves on to the next, in one frame. False if there is nothing to claim.
  static bool Claim(const AchievementData& row);

  // --- the ways to where an achievement is earned
  static bool CheckAchiItemUnlock(const AchievementData& row);
  static void Go(const AchievementData& row);
  static void TellWhyLocked(const AchievementData& row);

  // --- counting
  static void OnFinishGameEvent(int coinTotal);  // a level is over, won or lost
  static void OnGameWinEvent();
  static void GameLoseEvent();
  static void CountAddSmileCus(int smiles) { Count(1, smiles); }
  static void CountEarnCoin(int coins) { Count(2, coins); }
  static void CountUsingBoost(int num);
  static void CountUseSpecificBoost(BoostType type, int num);
  static void CountWatchAds();
  static void AddSpendCoinUpgrade(int coins) { CountOnMap(5, coins); }
  static void CountPurchase() { CountOnMap(7, 1); }
  static void CountMakeComboX3(int combos) { Count(9, combos); }
  static void CountMakeComboX4(int combos) { Count(10, combos); }
  static void CountMakeComboX5(int combos) { Count(11, combos); }
  static void WinLevelWithoutBurningFood() { Count(25, 1); }
  static void WinLevelWithoutDiscardingDish() { Count(26, 1); }
  static void WinLevelWithoutLosingCus() { Count(27, 1); }
  static void CountServeCustomer(int guests) { Count(28, guests); }
  static void SetScoreFashion(int owned);
  static void CountMinigamePlay() { Count(49, 1); }
  static void CountUseBoostMinigame() { Count(50, 1); }
  static void CountSpendRuby(int rubies) { Count(51, rubies); }
  static void CountWinLevelInRest();
  static void CheckUpgradeByRest(int restId);
  static void ForceSetAchievement();  // after progress was replaced: levels count as reached
  // What was done before its achievement was there counts too.
  static void CountWhatIsDone();

  // Dishes served in the running level.
  static inline std::map<std::string, int> dicFoodServe;
  static inline bool canDoubleFoodCount = true;
  static void CheckLevelTypeToAddDoubleFood(const LevelData& level);
  static void AddFoodServe(const std::string& foodName);
  static void CountServeFood();
  static void ResetCache() { dicFoodServe.clear(); }

  // --- streaks, which can be lost: wins in a row, wins in a day, days of the login bonus, days of play
  static void CountWinLevelInARow() { Count(kWinsInARow, 1); }
  static void CheckResetLevelWinInARow();
  static void CountWinLevelInOneDay();
  static void CheckResetWinLevelInOneDay();
  static void CountDailyBonus();
  static void CheckResetDailyBonus();
  static void CountPlayOneLevelPerDay();

 private:
  static constexpr int kWinsInARow = 6, kWinsInADay = 8, kDailyBonus = 24;

  static bool IsShut(const AchievementData& row);  // what it leads to cannot be reached
  static void Count(int id, int amount);
  static void CountOnMap(int id, int amount);
  static void ClickClaimWinLevelInARow(int step);
  static void OnClaimWinLevelInOneDay();
  static void OnClaimDailyBonus();
};
