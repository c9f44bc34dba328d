/*
 * Turns what the game reports into saved scores, and saved scores into rewards that can be
 * claimed. The counters add to a row's score or set it; SortListAchievement then derives
 * percentDone, the order and idRecommend, which the map button and the unlock popup read without
 * working them out again. Counters that do not sort therefore leave these values stale until the
 * next sorting. Claim pays the saved step, moves it on and adjusts the scores that belong to a
 * single step.
 */
#include "game/goals/achievements/AchievementManager.h"

#include <algorithm>

#include "game/core/AtStart.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableAchievement.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/LevelData.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

using GamePlay::GamePlayManager;

std::vector<AchievementData> AchievementManager::database;
OF_PLAYER(AchievementManager::idRecommend, AchievementManager::dicFoodServe);
// Passes score changes in the saved data on to this class's own event, through which the open
// popup refreshes its rows.
AT_START(DataAchievement::onScore.Add(&AchievementManager::RaiseOnAchievementDataChangeEvent));

static DataAchievement& Saved() { return DataManager::Get().achievement; }

// The pointer leads into database, so it must not be used after a sorting, which moves the rows;
// callers finish with it before they sort.
static const AchievementData* FindRow(AchievementType type, auto matches) {
  auto row = std::ranges::find_if(AchievementManager::database, [&](const AchievementData& data) {
    return data.type == type && matches(data);
  });
  return row == AchievementManager::database.end() ? nullptr : &*row;
}
static const AchievementData* FindRowOf(AchievementType type, int restId) {
  return FindRow(type, [=](const AchievementData& row) { return row.restId == restId; });
}

// --- the list

void AchievementManager::SetDataBaseAchievement(const std::shared_ptr<const TableAchievement>& table) {
  database = table->configs;
  // Rows with fewer rewards than goals go as well, so that in the rows kept, a step with a goal
  // also has a reward at the same index.
  std::erase_if(database, [](const AchievementData& row) {
    return row.goals.empty() || row.rewards.size() < row.goals.size() || IsShut(row);
  });
  // The streak checks look up their goals in database, so they can run only once it is filled.
  CheckResetWinLevelInOneDay();
  CheckResetDailyBonus();
}

// For upgrades with goals {2, 3} and maxItemUpgrade 12 the target is 12 at both steps: first 12
// items at level 2, then 12 at level 3.
int AchievementManager::GetTarget(const AchievementData& row) {
  auto step = static_cast<size_t>(Saved().GetModel(row.id).cls);
  if (step >= row.goals.size()) return 0;
  // The goals of upgrades are levels, to which so many items are to be brought.
  return row.type == AchievementType::CountUpgrade ? row.maxItemUpgrade : row.goals[step];
}

// Limited by the highest goal of the row, not by the current one: with goals {10, 50} a score of
// 70 gives 50, even while the target is still 10.
int AchievementManager::GetShownScore(const AchievementData& row) {
  if (row.goals.empty()) return 0;
  int most = row.type == AchievementType::CountUpgrade ? row.maxItemUpgrade : row.goals.back();
  return std::min(Saved().GetModel(row.id).score, most);
}

bool AchievementManager::CanClaim(const AchievementData& row) {
  int target = GetTarget(row);
  // Without the first test a finished row, whose target is 0, could be claimed with any score from
  // 0 up.
  return target > 0 && GetShownScore(row) >= target;
}

void AchievementManager::SortListAchievement() {
  idRecommend = -1;
  for (AchievementData& row : database) {
    AchievementModel saved = Saved().GetModel(row.id);
    int target = GetTarget(row);
    // A score of 30 for a target of 20 gives 1.5, and finished rows get -1, which sends them to
    // the end of the list. The value is not limited to 1, so the most overfulfilled rows come
    // first.
    row.percentDone = target > 0 ? static_cast<float>(saved.score) / static_cast<float>(target) : -1;
    // The saved stage has to be no higher than the claimed steps, or this step was announced
    // already. If several rows qualify, the last one in the order before this sorting wins.
    if (row.percentDone >= 1 && saved.rcm <= saved.cls) idRecommend = row.id;
  }
  std::ranges::stable_sort(database, std::greater(), &AchievementData::percentDone);
  MapButton::RefreshAll();
}

bool AchievementManager::HasCompleteItem() {
  return std::ranges::any_of(database, [](const AchievementData& row) { return row.percentDone >= 1; });
}

// Stores one more than the claimed steps: with 2 claimed it saves 3, and the row stays quiet until
// the third step is claimed too and the fourth completed.
void AchievementManager::SetRecommendAchievement(int id) {
  Saved().SetRecommendStage(id, Saved().GetModel(id).cls + 1);
}
void AchievementManager::SetRecommendForList() {
  for (const AchievementData& row : database)
    if (row.percentDone >= 1) SetRecommendAchievement(row.id);
}

// Checks for itself whether the step is reached, so a second tap on the button pays nothing and
// returns false unless the next step is complete as well.
bool AchievementManager::Claim(const AchievementData& row) {
  int step = Saved().GetModel(row.id).cls;
  if (!CanClaim(row) || step >= static_cast<int>(row.rewards.size())) return false;
  GameUtils::SaveGameRewardItem(
      row.rewards[static_cast<size_t>(step)], true,
      {{"change_type", "ACHIEVEMENT_CLAIM"}, {"location", "Map"}, {"detail", std::to_string(row.id)}},
      GATrackingItemType::REWARD);
  // Must come before the calls below: CheckUpgradeByRest and OnClaimWinLevelInOneDay read the
  // saved step and have to find the next goal there. Wins in a row are charged for the step just
  // paid, which is why that one gets the old number.
  Saved().SetClaimStep(row.id, step + 1);
  if (row.type == AchievementType::CountUpgrade) CheckUpgradeByRest(row.restId);
  if (row.id == kWinsInARow) ClickClaimWinLevelInARow(step);
  if (row.type == AchievementType::CountWinsADay) OnClaimWinLevelInOneDay();
  if (row.type == AchievementType::CountDailyBonus) OnClaimDailyBonus();
  return true;
}

// An empty action means there is nothing to announce. Otherwise the list is sorted once more when
// the popup's turn comes, as idRecommend may be out of date by then, and without a candidate the
// turn passes on.
MAP_ARRIVAL(AutoPopup::AchievementUnlock, []() -> Action<> {
  if (AchievementManager::idRecommend == -1) return {};
  return [] {
    AchievementManager::SortListAchievement();
    // A lesson may have let the player take it meanwhile.
    if (AchievementManager::idRecommend == -1) return PopupManager::Instance().CheckShowMapAutoPopup();
    PopupManager::Instance().OpenPopup(UIConstants::UIAchievementUnlock);
  };
});

// --- counting

void AchievementManager::Count(int id, int amount) {
  if (amount != 0) Saved().AddScore(id, amount);
}

// Sorting also refreshes the map's buttons, so it is left out in other scenes; AchievementBtnMap
// sorts when it starts.
static void SortOnMap() {
  if (GameUtils::InSceneMap()) AchievementManager::SortListAchievement();
}
void AchievementManager::CountOnMap(int id, int amount) {
  Count(id, amount);
  SortOnMap();
}

void AchievementManager::OnFinishGameEvent(int coinTotal) {
  GamePlay::LevelDataCount count = GamePlayManager::dataCount;
  CountEarnCoin(coinTotal);
  CountAddSmileCus(count.smile);
  CountServeFood();
  CountMakeComboX3(count.combo_x3);
  CountMakeComboX4(count.combo_x4);
  CountMakeComboX5(count.combo_x5);
  CountServeCustomer(count.cusServed);
}

void AchievementManager::OnGameWinEvent() {
  GamePlay::LevelDataCount count = GamePlayManager::dataCount;
  // Each of these three counters must still be 0 at the win; a single slip costs the goal for this
  // level, while the counts of wins below go up regardless.
  if (count.no_burn == 0) WinLevelWithoutBurningFood();
  if (count.no_trash == 0) WinLevelWithoutDiscardingDish();
  if (count.no_cus_leave == 0) WinLevelWithoutLosingCus();
  CountWinLevelInARow();
  CountWinLevelInRest();
  CountWinLevelInOneDay();
}

void AchievementManager::GameLoseEvent() {
  CheckResetLevelWinInARow();
  EventHT::APIManager::ClearScore();
  EventHT::APIManager::CheckToGetLeaderBoard();
}

void AchievementManager::CountUsingBoost(int num) {
  Count(3, num);
  Social::TeamQuestManager::AddQuestScore(Social::CountType::USE_BOOST, 1);
}

void AchievementManager::CountUseSpecificBoost(BoostType type, int num) {
  auto isFor = [=](const AchievementData& row) { return row.boostType == type; };
  if (const AchievementData* row = FindRow(AchievementType::CountUseBoost, isFor)) Count(row->id, num);
}

void AchievementManager::CountWatchAds() {
  CountOnMap(4, 1);
  DailyQuestManager::CountWatchAds();
  EventOcean::MissionTab::MissionManager::CountWatchAds();
  Social::TeamQuestManager::AddQuestScore(Social::CountType::WATCH_ADS, 1);
}

// Asked on each arrival at the map; nothing was played if nothing is new.
void AchievementManager::SetScoreFashion(int owned) {
  if (Saved().GetModel(30).score == owned) return;
  Saved().SetScore(30, owned);
  SortOnMap();
}

// The score is the highest level won, not a number of wins: with 12 saved, winning level 5 again
// leaves 12.
void AchievementManager::CountWinLevelInRest() {
  // An earlier level may have been played again.
  if (const AchievementData* row = FindRowOf(AchievementType::CountWinLevel, GamePlayManager::currentRes))
    Saved().SetScore(row->id, std::max(Saved().GetModel(row->id).score, GamePlayManager::currentLevel));
}

// Overwrites without keeping the higher value, unlike CountWinLevelInRest, so scores can also go
// down to match the new progress.
void AchievementManager::ForceSetAchievement() {
  for (const AchievementData& row : database)
    if (row.type == AchievementType::CountWinLevel)
      Saved().SetScore(row.id, DataManager::Get().GetDataMap(row.restId).Level());
}

// Works the score out afresh for the current step, so it can fall after a claim: with goals {2,
// 3}, 12 items at level 2 complete the first step, but only those at their maximum count for the
// second. Nothing happens if the restaurant has no row or all its steps are claimed.
void AchievementManager::CheckUpgradeByRest(int restId) {
  const AchievementData* row = FindRowOf(AchievementType::CountUpgrade, restId);
  if (!row) return;
  auto step = static_cast<size_t>(Saved().GetModel(row->id).cls);
  if (step >= row->goals.size()) return;
  int items = 0, all = 0;
  if (step + 1 < row->goals.size())
    UpgradeUtils::GetTotalUpgradeCountByLevel(restId, row->goals[step], items, all, true);
  else
    items = UpgradeUtils::GetUpgradeMaxCount(restId, true);
  Saved().SetScore(row->id, items);
  SortOnMap();
}

void AchievementManager::CountWhatIsDone() {
  // Runs over a copy, because CheckUpgradeByRest may sort database and move the rows in the middle
  // of the loop.
  for (const AchievementData& row : std::vector(database)) {
    // A row with a saved entry is left alone, so calling this on each start of the map button does
    // not overwrite what has been counted since.
    if (Saved().GetAchievementDataDict().Has(row.id)) continue;
    int level = row.restId > 0 ? DataManager::Get().GetDataMap(row.restId).Level() : 0;
    if (row.type == AchievementType::CountWinLevel && level > 0) Saved().SetScore(row.id, level);
    if (row.type == AchievementType::CountUpgrade && level > 0 && UpgradeManager::GetUpgradeDatas(row.restId))
      CheckUpgradeByRest(row.restId);
  }
}

// --- dishes

void AchievementManager::CheckLevelTypeToAddDoubleFood(const LevelData& level) {
  canDoubleFoodCount =
      !GamePlay::APIManager::IsLevelCoin(level) && !GamePlay::APIManager::IsLevelSmile(level);
}

// With doubled income a dish counts twice, except in coin and smile levels, for which
// CheckLevelTypeToAddDoubleFood has to have cleared the flag beforehand.
void AchievementManager::AddFoodServe(const std::string& foodName) {
  dicFoodServe[foodName] += GamePlayManager::boostData.doubleIncome && canDoubleFoodCount ? 2 : 1;
}

void AchievementManager::CountServeFood() {
  EventHT::APIManager::TrackDrinkServe(dicFoodServe);
  const AchievementData* row = FindRowOf(AchievementType::CountFood, GamePlayManager::currentRes);
  if (!row) return;
  // Only dishes named by the row count: with triggerFood {a, b} and 3 a, 1 b and 5 c served, the
  // score grows by 4. The map is not emptied here, so ResetCache has to run before the next level
  // or its dishes would be counted again.
  int served = 0;
  for (const auto& [food, count] : dicFoodServe)
    if (std::ranges::find(row->triggerFood, food) != row->triggerFood.end()) served += count;
  ChapterManager::CountGpServeFoodInHotel(dicFoodServe);
  Count(row->id, served);
}
