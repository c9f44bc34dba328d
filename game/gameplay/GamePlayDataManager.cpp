/*
 * Reads the level tables of a restaurant, picks a level with its difficulty, and deals out the
 * orders of its customers. Looking up a level also sets hardLevelCurrent, which the timing getters
 * and the order plan read, so the lookup has to come before CreatDataFoodLevel. That waits for the
 * menu, prices it and draws the orders. TakeOrder then removes them one by one, with bought-back
 * orders first.
 */
#include "game/gameplay/GamePlayDataManager.h"

#include <algorithm>

#include "engine/data/DamagedFile.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/data/EncryptUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableLevels.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayConfig.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/tester/CheatManager.h"

using GamePlay::GamePlayManager;

std::string GamePlayDataManager::ReadFile(int restId, const std::string& file) {
  return EncryptUtils::DecryptStringDefault(BundleGamePlayManager::ReadFile(restId, file + ".json"));
}

// A file that cannot be read counts as empty. Not every restaurant has them all.
template <class T>
static T Parsed(int restId, const char* file, std::string (*read)(int, const std::string&)) {
  try {
    return FromJson<T>(std::string_view(read(restId, file)));
  } catch (const std::exception& error) {
    std::string what = std::string(file) + " of restaurant " + std::to_string(restId) + ": " + error.what();
    // Reads the raw file again to tell two cases apart: one that is there but cannot be parsed is
    // reported as damaged, a missing one is just logged.
    bool isThere = !BundleGamePlayManager::ReadFile(restId, std::string(file) + ".json").empty();
    isThere ? DamagedFile::Tell(what) : Log::Error(what);
    return {};
  }
}

void GamePlayDataManager::ParseLevelData() {
  // The table is kept as long as the restaurant stays the same. An empty one is read again, so a
  // failed read gets another try at the next call.
  if (GamePlayManager::currentRes == restReadDb && !allLevelData.empty()) return;
  restReadDb = GamePlayManager::currentRes;
  allLevelData = Parsed<std::vector<LevelData>>(restReadDb, "DataFile", ReadFile);
  hardLevelConfig = Parsed<std::vector<HardLevelConfig>>(restReadDb, "HardLevelConfig", ReadFile);
}
void GamePlayDataManager::ParseLevelDataEndless(int restId) {
  // Unlike the other tables this one is read anew at each call, and the stage of the cheat menu
  // goes back to 1.
  allLevelDataEndless = Parsed<std::vector<LevelData>>(restId, "DataEndless", ReadFile);
  CheatManager::Instance().SetEndlessLv(1);
}
void GamePlayDataManager::ParseLevelDataTulip(int restId) {
  // Once filled, this table stays; ClearCache does not touch it.
  if (!allLevelDataTulip.empty()) return;
  allLevelDataTulip = Parsed<std::map<int, LevelData>>(restId, "DataFile", ReadFile);
  hardLevelConfigTulip_ = Parsed<std::vector<HardLevelConfig>>(restId, "HardLevelConfig", ReadFile);
}

void GamePlayDataManager::ClearCache() {
  // Emptying the levels is enough to make ParseLevelData read again, although restReadDb still
  // names the restaurant.
  allLevelData.clear();
  hardLevelConfig.clear();
}

const HardLevelConfig* GamePlayDataManager::FindHard(const LevelData& level,
                                                     const std::vector<HardLevelConfig>& rows) {
  // Both the difficulty number and the mode must match, as the same number can stand in several
  // rows. The pointer leads into the given rows and is valid as long as they are unchanged.
  for (const HardLevelConfig& row : rows)
    if (row.hard_level == level.hard_level && row.mode == level.mode) return &row;
  Log::Error("no difficulty " + std::to_string(level.hard_level) + " for level " +
             std::to_string(level.level));
  return nullptr;
}

static const LevelData* FindLevel(const std::vector<LevelData>& levels, int level) {
  auto found = std::ranges::find(levels, level, &LevelData::level);
  return found == levels.end() ? nullptr : &*found;
}

std::optional<LevelData> GamePlayDataManager::GetLevelData(int level) {
  int total = RestDataManager::GetTotalLevel(GamePlayManager::currentRes);
  // Levels past the last one of the restaurant are not in the table but made from earlier ones.
  if (level > total) return MakeReplayLevel(level, total);
  const LevelData* found = FindLevel(allLevelData, level);
  if (!found) return {};
  if (const HardLevelConfig* hard = FindHard(*found)) hardLevelCurrent = *hard;
  return *found;
}

const ReplayLevelData* GamePlayDataManager::GetReplayDataByRestId() const {
  const auto& rows = TableReplay::Get().datas;
  auto find = [&](int restId) -> const ReplayLevelData* {
    auto found = std::ranges::find(rows, restId, &ReplayLevelData::restId);
    return found == rows.end() ? nullptr : &*found;
  };
  const ReplayLevelData* own = find(GamePlayManager::currentRes);
  // A row of the restaurant's own with hideReplay set means no replay at all; it does not fall
  // back to the common row, which has the id -1.
  if (own) return own->hideReplay == 1 ? nullptr : own;
  return find(-1);
}

// An earlier level again, with more that is forbidden and less time.
std::optional<LevelData> GamePlayDataManager::MakeReplayLevel(int level, int total) {
  const ReplayLevelData* replay = GetReplayDataByRestId();
  if (!replay) return {};
  auto stage = std::ranges::find_if(replay->stageData, [&](const StageReplayData& s) {
    return s.levelFrom <= level && level <= s.levelTo;
  });
  // The number of levels that are repeated. With 40 levels and a start at 21 it is 20: level 41
  // replays 21, level 60 replays 40, and level 61 begins again at 21. A start past the last level
  // gives less than 1 and is refused, which also keeps the remainder from dividing by zero.
  int cycle = total - replay->startLevelData + 1;
  if (stage == replay->stageData.end() || cycle < 1) return {};
  const LevelData* source = FindLevel(allLevelData, replay->startLevelData + (level - total - 1) % cycle);
  const HardLevelConfig* hard = source ? FindHard(*source) : nullptr;
  if (!hard) return {};

  LevelData made = *source;
  if (stage->stage == 2 || stage->stage == 3) made.no_trash = made.no_fired = made.no_cus_leave = 1;
  // Stage 1 forbids one thing more if at most one is forbidden so far. A level that already
  // forbids two or three stays as it is.
  if (stage->stage == 1) {
    int forbidden = made.no_trash + made.no_fired + made.no_cus_leave;
    if (forbidden == 0)
      made.no_trash = 1;
    else if (forbidden == 1 && made.no_fired == 1)
      made.no_trash = 1;
    else if (forbidden == 1 && made.no_cus_leave == 1)
      made.no_fired = 1;
    else if (forbidden == 1 && made.no_trash == 1)
      made.no_cus_leave = 1;
  }
  // Written after the last early return, so a failed replay leaves the difficulty alone. The
  // changes go into the copy, not the table: a patience of 30 with minusTimeHappy 5 becomes 25 for
  // this level, and the next replay starts from 30 again.
  hardLevelCurrent = *hard;
  hardLevelCurrent.time_burn = static_cast<float>(stage->timeBurn);
  hardLevelCurrent.time_init_cus -= static_cast<float>(stage->minusTimeInitCus);
  hardLevelCurrent.time_patience -= static_cast<float>(stage->minusTimeHappy);
  return made;
}

std::optional<LevelData> GamePlayDataManager::GetLevelDataEndless(int stage) {
  auto found = std::ranges::find(allLevelDataEndless, stage, &LevelData::level);
  if (found == allLevelDataEndless.end()) return {};
  if (const HardLevelConfig* hard = FindHard(*found)) hardLevelCurrent = *hard;
  found->no_fired = found->no_cus_leave = found->no_trash = 1;
  // A goal of 1 marks what is counted, since the goal helpers look for a value above 0. The mode
  // follows it, except when no event runs.
  switch (GamePlay::APIManager::GetEndlessCountBy()) {
    case 3:
      found->smile = 1;
      found->mode = LevelType::smile;
      break;
    case 2:
      found->dish = 1;
      found->mode = LevelType::dish;
      break;
    case 1:
      found->gold = 1;
      found->mode = LevelType::gold;
      break;
    case 0:
      found->gold = 1;
      break;  // no event runs
  }
  return *found;
}

std::optional<LevelData> GamePlayDataManager::GetLevelDataTulip(int level) {
  auto found = allLevelDataTulip.find(level);
  if (found == allLevelDataTulip.end()) return {};
  if (const HardLevelConfig* hard = FindHard(found->second, hardLevelConfigTulip_)) hardLevelCurrent = *hard;
  return found->second;
}

void GamePlayDataManager::CreatDataFoodLevel(const LevelData& level) {
  planning_.Stop();  // a level that was left before its kitchen came must not plan for this one
  // The routine takes the level by value, because it may go on after the caller's own copy is
  // gone.
  planning_ = StartRoutine(CreatDataFoodLevelDelay(level));
}

// Until the new orders are drawn the old ones stay: the first customer of an endless stage comes in the same
// moment.
Routine GamePlayDataManager::CreatDataFoodLevelDelay(LevelData level) {
  // The menu stands in the kitchen's template, so there are no prices before that is built.
  co_await Until([] { return GamePlayConfig::Instance() != nullptr; });
  GamePlayConfig& menu = *GamePlayConfig::Instance();
  bool isEndless = GamePlayManager::IsEndless();
  if (isEndless)
    menu.CacheFoodPriceEndless();
  else
    menu.CacheFoodPrice();
  // Prices have to be cached first: the plan is made from them, and a dish without a price is not
  // ordered.
  GenerateFoodOrderLevel(OrderPlan::Make(level, hardLevelCurrent, menu.dicPriceFood, isEndless));
}

void GamePlayDataManager::GenerateFoodOrderLevel(const OrderPlan& plan) {
  levelOrderMiss.clear();
  levelOrderBuyNSC.clear();
  // The full draw is kept in allOrders_, while levelOrderData is the copy that customers use up.
  // Without a menu the draw gets an empty price list.
  allOrders_ = plan.Draw(GamePlayConfig::Instance() ? GamePlayConfig::Instance()->dicPriceFood : FoodUnits());
  levelOrderData = allOrders_;
}

std::vector<FoodOrder>& GamePlayDataManager::GetFoodDataCurrentLevel() {
  // Bought-back orders go first. When the normal ones are used up they are filled again from the
  // full draw, so more customers than planned still find something to order. The result is a
  // reference, so what TakeOrder erases is gone from the list itself.
  if (!levelOrderBuyNSC.empty()) return levelOrderBuyNSC;
  if (levelOrderData.empty()) levelOrderData = allOrders_;
  return levelOrderData;
}

FoodOrder GamePlayDataManager::TakeOrder() {
  std::vector<FoodOrder>& orders = GetFoodDataCurrentLevel();
  if (orders.empty()) {
    Log::Error("a customer came before there was anything to order");
    return {};
  }
  auto drawn = orders.begin() + Random::Range(0, static_cast<int>(orders.size()));
  // The order is moved out before its place is erased, as erasing makes the iterator invalid.
  FoodOrder order = std::move(*drawn);
  orders.erase(drawn);
  return order;
}

void GamePlayDataManager::OnBuyNSC() {
  // Appends, so orders from an earlier purchase that are not served yet stay. Clearing the missed
  // ones keeps a second purchase from bringing them back twice.
  levelOrderBuyNSC.insert(levelOrderBuyNSC.end(), levelOrderMiss.begin(), levelOrderMiss.end());
  levelOrderMiss.clear();
}
