/*
 * Moves boosters between the player's choice and the stock. Taking, checking and returning share
 * one list, built anew from the game's booster data at each call. CountUse takes its list from the
 * caller and leaves the stock alone.
 */
#include "game/level_screens/start/LevelCharge.h"

#include "game/data/CurrencyManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"

using GamePlay::GamePlayManager;

void LevelCharge::TakeBooster(BoostType type, const char* detail) {
  AnalyticData data{{GameAnalytics::track_location, GameAnalytics::GetTrackingLocation()}};
  if (detail) data[GameAnalytics::track_detail] = detail;
  // Indexed by the mode's number, so the names must keep the order of LevelModeType, and a new
  // mode needs an entry here or the read goes past the end.
  static constexpr const char* kModes[] = {"Normal", "Endless", "WorldTour", "Tulip"};
  data["gameplay_mode"] = kModes[static_cast<int>(GamePlayManager::currentMode)];
  CurrencyManager::MinusBooster(type, 1, data, true);
}

static std::vector<BoostType> ChosenBoosters() {
  const auto& boosts = GamePlayManager::boostData;
  std::vector<BoostType> chosen;
  if (boosts.NeedMinusDoubleIncome()) chosen.push_back(BoostType::DoubleCoin);
  if (boosts.NeedMinusInstantCook()) chosen.push_back(BoostType::InstantCook);
  if (boosts.NeedMinusNoBurnt()) chosen.push_back(BoostType::NoBurnt);
  if (boosts.NeedMinusFreezeCombo()) chosen.push_back(BoostType::FreezeCombo);
  if (boosts.NeedMinusInstantServe()) chosen.push_back(BoostType::InstantServe);
  return chosen;
}

void LevelCharge::TakeChosenBoosters() {
  bool isTulip = GamePlayManager::currentMode == GamePlay::LevelModeType::Tulip;
  for (BoostType type : ChosenBoosters()) TakeBooster(type, isTulip ? "LEVEL_GOAL_TULIP" : "LEVEL_GOAL");
}

bool LevelCharge::HasChosenBoosters() { return !ChosenBoosters().empty(); }

// Gives back one of each type that is chosen at this moment, so the choice must stay the same
// between taking and returning.
void LevelCharge::ReturnChosenBoosters() {
  for (BoostType type : ChosenBoosters())
    CurrencyManager::AddBooster(type, 1, true, {{"change_type", "LEVEL_MISSING"}});
}

// Two types count as 2 for the general achievement and the missions, but as 1 each for the goals
// that look at a single type.
void LevelCharge::CountUse(const std::vector<BoostType>& types) {
  int count = static_cast<int>(types.size());
  AchievementManager::CountUsingBoost(count);
  for (BoostType type : types) {
    AchievementManager::CountUseSpecificBoost(type, 1);
    DailyQuestManager::CountBoostUse(1, ToString(type));
  }
  EventOcean::MissionTab::MissionManager::CountBoostUse(count);
}
