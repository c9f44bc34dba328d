#include "game/gameplay/OrdersToWin.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayConfig.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"

namespace GamePlay {

static constexpr int kDishesEach = 3, kSmilesEach = 2;

static bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

// How many more things it takes to reach the goal, if each of them counts for `each`.
static int Lacking(int goal, int reached, int each) {
  return (std::max(0, goal - reached) + each - 1) / each;
}

OrdersToWin::Orders OrdersToWin::Make(const LevelData& level, const LevelDataCount& count,
                                      const FoodUnits& prices, int guests, int worth) {
  std::vector<std::string> menu, first, second;
  for (const auto& [food, price] : prices) {
    menu.push_back(food);
    if (Holds(level.food_1_type, food)) first.push_back(food);
    if (Holds(level.food_2_type, food)) second.push_back(food);
  }
  FoodOrder dishes;
  auto add = [&](int number, const std::vector<std::string>& from) {
    if (number > 0 && from.empty()) return false;
    for (; number > 0; --number) dishes.push_back(from[Random::Range(0, static_cast<int>(from.size()))]);
    return true;
  };
  if (APIManager::IsLevelFood(level)) {
    if (!add(Lacking(level.food_1_num, count.food_1, worth), first) ||
        !add(Lacking(level.food_2_num, count.food_2, worth), second))
      return {};
  } else if (level.smile > 0) {
    if (Lacking(level.smile, count.smile, worth * kSmilesEach) > guests) return {};
  } else if (level.gold > 0) {
    auto dearest = std::ranges::max_element(prices, {}, &FoodUnits::Entry::second);
    if (dearest == prices.end() || dearest->second < 1) return {};
    add(Lacking(level.gold, count.gold, worth * dearest->second), {dearest->first});
  } else if (!add(Lacking(level.dish, count.dish, worth), menu)) {
    return {};
  }
  if (static_cast<int>(dishes.size()) > guests * kDishesEach) return {};
  std::vector<FoodOrder> orders(std::min(dishes.size(), static_cast<size_t>(std::max(0, guests))));
  for (size_t i = 0; i < dishes.size(); ++i) orders[i % orders.size()].push_back(dishes[i]);
  return orders;
}

static int Worth() { return GamePlayManager::boostData.doubleIncome ? 2 : 1; }

// What there will be once all who are at the counter have got what they wait for.
static LevelDataCount CountServed(const LevelData& level, const GamePlayConfig& menu) {
  int worth = Worth();
  LevelDataCount count = GamePlayManager::dataCount;
  if (CustomerManager::Instance())
    for (const auto& guest : CustomerManager::Instance()->listCustomer) {
      bool isServed = guest->IsNotHaveFood() || guest->status == CharacterStatus::MissOrder;
      if (!guest->node().activeSelf() || isServed) continue;
      count.smile += worth * kSmilesEach;
      for (const std::string& food : guest->dataBaseFood) {
        count.dish += worth;
        count.gold += worth * menu.GetFoodPrice(food);
        if (Holds(level.food_1_type, food)) count.food_1 += worth;
        if (Holds(level.food_2_type, food)) count.food_2 += worth;
      }
    }
  return count;
}

OrdersToWin::Orders OrdersToWin::Make(int guests) {
  const LevelData& level = GamePlayManager::Instance()->currentLevelData;
  const GamePlayConfig* menu = GamePlayConfig::Instance();
  if (!menu) return {};
  return Make(level, CountServed(level, *menu), menu->dicPriceFood, guests, Worth());
}

static int GoalOf(const LevelData& level) {
  return APIManager::IsLevelFood(level) ? level.food_1_num + level.food_2_num
                                        : APIManager::GetLevelGoal(level);
}

// Whether a quick player can still reach the goal. Who serves `pace` in the level's time is as fast as it
// asks for; he may get on up to `kQuicker` times as fast: robots that play like people were hardly ever
// faster.
static bool IsInReach(const LevelData& level, const LevelDataCount& count, int pace, int seconds, int worth) {
  constexpr float kQuicker = 1.75f;
  int missing = APIManager::IsLevelFood(level)
                    ? Lacking(level.food_1_num, count.food_1, 1) + Lacking(level.food_2_num, count.food_2, 1)
                    : Lacking(GoalOf(level), APIManager::GetGameScore(level, count), 1);
  return static_cast<float>(missing * level.time_limit) <=
         kQuicker * static_cast<float>(pace * seconds * worth);
}

// How many can still come if the clock goes on for so long.
static int GuestsWithin(int seconds) {
  const GamePlayManager& running = *GamePlayManager::Instance();
  int arriving =
      1 + static_cast<int>(static_cast<float>(seconds) / std::max(1.f, APIManager::GetTimeInitCus()));
  if (APIManager::IsLevelTime(running.currentLevelData)) return arriving;
  return std::min(arriving, running.currentLevelData.num_cus - running.countCusCreat);
}

OrdersToWin::Orders OrdersToWin::Within(int seconds) {
  const LevelData& level = GamePlayManager::Instance()->currentLevelData;
  if (!IsInReach(level, GamePlayManager::dataCount, GoalOf(level), seconds, Worth())) return {};
  return Make(GuestsWithin(seconds));
}

bool OrdersToWin::CanStillWin() {
  constexpr int kReady = 8;  // seconds that are saved by what stands ready: it only needs a tap
  const GamePlayManager& running = *GamePlayManager::Instance();
  const LevelData& level = running.currentLevelData;
  const LevelDataCount& count = GamePlayManager::dataCount;
  const UiTopbarGameplay* bar = UiTopbarGameplay::Instance();
  const GamePlayConfig* menu = GamePlayConfig::Instance();
  if (GamePlayManager::IsEndless() || !bar || !menu) return true;
  int seconds = bar->GetTimeRemain();
  bool stopsClock = GamePlayManager::countTimeNSC > 0 || GamePlayManager::isPuddingActive;
  if (stopsClock) seconds += TableGlobal::Get().pauseTimePudding;
  // Few orders hold the dish that a level asks for, and they may all have come together.
  int pace = APIManager::IsLevelFood(level) ? std::max(GoalOf(level), level.num_cus) : GoalOf(level);
  if (!IsInReach(level, count, pace, seconds + kReady, Worth())) return false;

  // Tips and combos may make up for a guest who is missing.
  LevelDataCount served = CountServed(level, *menu);
  const GamePlayGeneralData& pay = bar->GetGeneralData();
  served.gold +=
      (served.dish - count.dish) * pay.combo5 + (served.smile - count.smile) / kSmilesEach * pay.tip_happy;
  // Where nobody waits for work they come as fast as they are served, and who has left may come back.
  int guests =
      APIManager::IsLevelTime(level) ? 1 + seconds : level.num_cus - running.countCusCreat + running.cusMiss;
  return Make(level, served, menu->dicPriceFood, guests, Worth()).has_value();
}

}  // namespace GamePlay
