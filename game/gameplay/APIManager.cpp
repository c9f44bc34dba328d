#include "game/gameplay/APIManager.h"

#include "engine/object/Scenes.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/gameplay/GamePlayManager.h"

namespace GamePlay {

void APIManager::LoadToGameplay(int level) {
  GamePlayManager::currentLevel = level;
  Scenes::Load("GamePlay");
}

void APIManager::LoadToGameplayFirstTime() {
  GamePlayManager::currentRes = 1;
  LoadToGameplay(1);
}

bool APIManager::CheckHotelIsDownloaded(int restId) {
  int version = DataManager::Get().download.GetInt("bundle_res" + std::to_string(restId));
  return version >= (IsRestReadLocal(restId) ? BuiltInVersion : 1);
}
bool APIManager::CheckHasKeyDownloadGeneralData() {
  return DataManager::Get().download.GetInt("general") >= BuiltInVersion;
}

int APIManager::GetEndlessCountBy() { return 0; }

void APIManager::UsingBoost(const UsingBoostData& boosts) { GamePlayManager::boostData = boosts; }
void APIManager::SetModeGameplay(LevelModeType mode) { GamePlayManager::currentMode = mode; }

bool APIManager::IsLevelTime(const LevelData& level) { return level.hide_cus == 1; }
bool APIManager::IsLevelFood(const LevelData& level) { return level.food_1_num >= 1 || level.food_2_num > 0; }
int APIManager::GetNumFoodType(const LevelData& level) {
  return (level.food_1_num > 0) + (level.food_2_num > 0);
}
bool APIManager::IsLevelCoin(const LevelData& level) { return level.gold > 0; }
bool APIManager::IsLevelSmile(const LevelData& level) { return level.smile > 0; }
bool APIManager::IsLevelDish(const LevelData& level) { return level.dish > 0; }
bool APIManager::IsLevelTrash(const LevelData& level) { return level.no_trash == 1; }
bool APIManager::IsLevelMissOrder(const LevelData& level) { return level.no_cus_leave == 1; }
bool APIManager::IsLevelNoBurn(const LevelData& level) { return level.no_fired == 1; }

int APIManager::GetLevelGoal(const LevelData& level) {
  if (level.smile > 0) return level.smile;
  if (level.gold > 0) return level.gold;
  return level.dish > 0 ? level.dish : 0;
}

int APIManager::GetGameScore(const LevelData& level, const LevelDataCount& count) {
  if (level.smile > 0) return count.smile;
  if (level.gold > 0) return count.gold;
  return level.dish > 0 ? count.dish : 0;
}

std::string APIManager::GetIconGoal(const LevelData& level) {
  if (level.smile > 0) return "smile";
  if (level.gold > 0) return "coin" + std::to_string(GamePlayManager::currentRes);
  return level.dish > 0 ? "icon_dish" : "";
}

std::string APIManager::GetTextGoalLevel(const LevelData& level) {
  if (level.gold > 0) return "goal_coin";
  if (level.smile > 0) return "goal_smile";
  if (level.dish > 0) return "goal_dish";
  return level.food_1_num > 0 ? "goal_food" : "";
}

}  // namespace GamePlay
