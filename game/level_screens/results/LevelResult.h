#pragma once

#include <string>
#include <vector>

#include "game/core/device/AnalyticData.h"

class Node;
struct LevelData;
namespace GamePlay {
struct LevelDataCount;
}

// The coins of a level.
struct LevelReward {
  int earned = 0;  // for its goal
  int total = 0;   // with combos and tips
};

// What the popups around a level's end have in common.
class LevelResult {
 public:
  // What a level asks for, as in "Earn 225 coins".
  static std::string GoalText(const LevelData& level);
  static LevelReward CountReward(const LevelData& level, const GamePlay::LevelDataCount& count);
  // The small part of the reward that a lost level still pays; none for a level that is played again.
  static int CountConsolation(const LevelData& level, const GamePlay::LevelDataCount& count);

  // The level's goals, how far it came and what helped, for the analytics.
  static AnalyticData Describe();
  // The saved count of losses of the current level since it was last won.
  static int LoseTimes();

  // Plays that level, where the last one was. Boosters that were chosen are charged.
  static void Again(int level);
  static void BackToMap();
  // Ends whatever is left of a level. The map does so as it begins, however the player came there.
  static void EndLevel();
  // "12/30" with the reached part green or red.
  static std::string Progress(int reached, int goal);
  // "Level 12".
  static std::string Title(int level);
  // A dish as large as its place.
  static void ShowFood(const std::vector<std::string>& foods, Node& place);
};
