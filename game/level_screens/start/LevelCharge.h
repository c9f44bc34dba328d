#pragma once

#include <vector>

enum class BoostType;

// Takes boosters from the stock, and tells the goals that count their use.
class LevelCharge {
 public:
  // `detail` says for the analytics where it was used; may be left out.
  static void TakeBooster(BoostType type, const char* detail = nullptr);
  // What was chosen before the level, each once, unless its free time runs.
  static void TakeChosenBoosters();
  static bool HasChosenBoosters();
  static void ReturnChosenBoosters();  // the level could not begin
  // For boosters whose effect was bought with gems or an advert instead.
  static void CountUse(const std::vector<BoostType>& types);
};
