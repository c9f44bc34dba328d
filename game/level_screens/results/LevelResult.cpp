/*
 * Turns a level's figures into texts, coins and analytics, and moves the player on from it. It
 * keeps no state of its own and reads GamePlayManager's counters and live instance, the tables and
 * the stored settings, so callers take the figures they need before they refresh or leave the
 * level. CountConsolation builds on CountReward, and Describe includes LoseTimes.
 */
#include "game/level_screens/results/LevelResult.h"

#include <algorithm>
#include <cmath>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/StoredSettingsManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/gameplay/ResourceManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

using GamePlay::APIManager;
using GamePlay::GamePlayManager;

std::string LevelResult::GoalText(const LevelData& level) {
  if (APIManager::IsLevelFood(level)) return I18nExtension::GetTextI18n("goal_dishes");
  std::string text = I18nExtension::GetTextI18n(APIManager::GetTextGoalLevel(level));
  // Only the first {0} is replaced, and a text without one stays as it is.
  if (size_t at = text.find("{0}"); at != text.npos)
    text.replace(at, 3, std::to_string(APIManager::GetLevelGoal(level)));
  return text;
}

LevelReward LevelResult::CountReward(const LevelData& level, const GamePlay::LevelDataCount& count) {
  GamePlayGeneralData rates = TableGamePlayData::Get().GetData(GamePlayManager::currentRes);
  int extra = count.gold_combo + count.gold_tip;
  auto pay = [&](int coins) { return LevelReward{coins, coins + extra}; };
  // The first goal that matches decides, in the order dish, gold, food, smile. Ten dishes at 5
  // coins with 12 coins of combos and tips give 50 earned and 62 in total.
  if (level.dish > 0) return pay(count.dish * rates.coin_add_dish);
  // Here combos and tips are treated as already part of count.gold, so they come off earned
  // instead of being added to total.
  if (level.gold > 0) return {count.gold - extra, count.gold};
  if (APIManager::IsLevelFood(level))
    return pay((count.food_1 + count.food_2) * rates.coin_add_dish_food_type);
  if (level.smile > 0) return pay(count.smile * rates.coin_add_smile);
  return {};
}

int LevelResult::CountConsolation(const LevelData& level, const GamePlay::LevelDataCount& count) {
  if (GamePlayManager::IsReplayLevel()) return 0;
  int percent = TableGlobal::Get().percentCoinAddGameLose;
  // Rounds to the nearest coin: 10 percent of a total of 62 pays 6, of 65 pays 7.
  return static_cast<int>(
      std::round(static_cast<float>(CountReward(level, count).total) * static_cast<float>(percent) / 100));
}

AnalyticData LevelResult::Describe() {
  const GamePlayManager* controller = GamePlayManager::Instance();
  // Without a live level the goals are those of a default LevelData, and the counters are still
  // sent.
  const LevelData level = controller ? controller->currentLevelData : LevelData();
  const auto& count = GamePlayManager::dataCount;
  const auto& boosts = GamePlayManager::boostData;
  AnalyticData data;
  auto add = [&](const char* name, int value) { data[name] = std::to_string(value); };
  add("goal_coin", level.gold);
  add("goal_smile", level.smile);
  add("goal_dish", level.dish);
  add("goal_food_1", level.food_1_num);
  add("goal_food_2", level.food_2_num);
  add("lv_no_fired", level.no_fired);
  add("lv_no_cus_leaved", level.no_cus_leave);
  add("lv_no_trash", level.no_trash);
  add("coin_earn", count.gold);
  add("smile", count.smile);
  add("dish", count.dish);
  add("food_1", count.food_1);
  add("food_2", count.food_2);
  add("pudding", GameSupport::countUsingPudding);
  add("cupcake", GameSupport::countUsingCupcake);
  add("groceries", GameSupport::countUsingGroceries);
  add("instant_cook", boosts.instantCook);
  add("double_profit", boosts.doubleIncome);
  add("no_burnt", boosts.noBurnt);
  add("freeze_combo", boosts.freezeCombo);
  add("instant_serve", boosts.instantServe);
  add("lose_times", LoseTimes());
  return data;
}

std::string LevelResult::Progress(int reached, int goal) {
  // Reaching the goal exactly already counts as green.
  const char* color = reached < goal ? "<color='red'>" : "<color='green'>";
  return color + std::to_string(reached) + "</color>/" + std::to_string(goal);
}

int LevelResult::LoseTimes() { return StoredSettingsManager::GetInt(GameAnalytics::GetLevelFormat()); }

void LevelResult::Again(int level) {
  PopupManager::Instance().CloseAllPopups();
  // Set before the refresh and set-up, so that they find the new level number.
  GamePlayManager::currentLevel = level;
  GamePlayManager& game = *GamePlayManager::Instance();
  game.UnPause();
  game.RefreshLevel();
  game.SetUpLevel();
  game.StartLevel();
  EventManager::Fire(GamePauseContinueEvent{});
}

void LevelResult::BackToMap() { GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP); }

void LevelResult::EndLevel() {
  GamePlayManager* level = GamePlayManager::Instance();
  // The map may begin without a level behind it, and then there is nothing to end.
  if (!level) return;
  PopupManager::Instance().ClosePopups(UIConstants::UIGoal);
  level->UnPause();
  level->RefreshLevel();
  // The tulip levels have files of their own, which must not stay for the next normal one.
  if (GamePlayManager::currentMode == GamePlay::LevelModeType::Tulip) level->CleanEveryThing();
}

std::string LevelResult::Title(int level) {
  return I18nExtension::GetTextI18n("level") + " " + std::to_string(level);
}

void LevelResult::ShowFood(const std::vector<std::string>& foods, Node& place) {
  // Only the first name counts; an empty list or a dish that does not load shows nothing.
  const Node* source =
      foods.empty() ? nullptr : GamePlay::ResourceManager::Instance().LoadFoodObject(foods.front());
  if (!source) return;
  Node* food = World::Instantiate(*source, &place);
  // Fits the longer side of the dish to the height of the place: 200 by 160 in a height of 100
  // gives 0.5. The 1 keeps an empty size from dividing by zero, and a place without height leaves
  // the scale alone.
  if (place.Size().y > 0) food->SetScale(place.Size().y / std::max({1.f, food->Size().x, food->Size().y}));
  food->SetLocalPosition({});
  food->SetActive(true);
  food->MoveToFirst();
}
