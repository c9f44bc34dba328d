#pragma once

#include <string>

#include "game/data/Whereabouts.h"

enum class BoostType;
struct LevelData;

namespace GamePlay {

enum class CharType;
struct LevelDataCount;
struct UsingBoostData;

// The way into a level, and questions about one, for everything outside of it.
class APIManager {
 public:
  // From the map, whatever lies over it. The map itself sets the mode back.
  static void Enter(int level, LevelModeType mode);
  static void LoadToGameplay(int level);
  static void LoadToGameplayFirstTime();
  // Whether the downloaded copy of a restaurant is to be used.
  static bool CheckHotelIsDownloaded(int restId);
  static bool IsRestReadLocal(int restId);
  static bool CheckHasKeyDownloadGeneralData();

  static inline int numTimeWatchNM = 0;
  static void WatchAdsNM() { ++numTimeWatchNM; }
  static void ResetWatchAdsNM() { numTimeWatchNM = 0; }
  static int GetMaxLevelEndless() { return 10; }
  // What the endless challenge counts: 1 coins, 2 dishes, 3 smiles; 0 when none runs.
  static int GetEndlessCountBy();
  // Opens the offer that may still save a level whose customers or time ran out; what no offer can save is
  // lost.
  static void CheckShowNeedMore();
  static float GetTimeInitCus();
  static float GetTimePatience();
  // The picture of a kitchen item at its present upgrade level: "pan-2".
  static std::string GetNameResourceByUpgrade(const std::string& imageName,
                                              const std::string& upgradeConfigName);
  // Pauses the level, lets the player buy a booster, and goes on.
  static void OpenPopupBuyBoost(BoostType type);
  static void UsingBoost(const UsingBoostData& boosts);
  static void SetModeGameplay(LevelModeType mode);

  static bool IsLevelTime(const LevelData& level);
  static bool IsLevelFood(const LevelData& level);
  static int GetNumFoodType(const LevelData& level);
  static bool IsLevelCoin(const LevelData& level);
  static bool IsLevelSmile(const LevelData& level);
  static bool IsLevelDish(const LevelData& level);
  static bool IsLevelTrash(const LevelData& level);
  static bool IsLevelMissOrder(const LevelData& level);
  static bool IsLevelNoBurn(const LevelData& level);
  static int GetLevelGoal(const LevelData& level);
  static int GetGameScore(const LevelData& level, const LevelDataCount& count);
  static std::string GetIconGoal(const LevelData& level);
  static std::string GetTextGoalLevel(const LevelData& level);

  // What the outfits worn in the current restaurant add. Coins and patience count in levels; the others are
  // only told.
  static float GetSpeedMainChar(float speed);
  static float GetSpeedReceptionist(float speed);
  static int GetCoinByFashion(int coins);
  static float GetCusPatienceFashion(float time);
  static float GetTimeReduceWorkByFashion(CharType character, float time);
};

}  // namespace GamePlay
