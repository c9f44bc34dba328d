/*
 * Checks how achievements gather score, survive losses and changes of day, and pay out their
 * rewards. The first tests put small tables in place of the shipped one with Use and call the
 * counting methods directly. Later ones win a level, work the list on the map and kill the game in
 * the middle of a claim, and the last goes through the shipped table. Score and claimed steps live
 * in the saved data, which Saved and ScoreOf read.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/data/Files.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataTutorial.h"
#include "game/data/RewardType.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAchievement.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/achievements/AchievementController.h"
#include "game/goals/achievements/AchievementItem.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"
#include "tools/robot/hands/LevelRun.h"

namespace {

DataAchievement& Saved() { return DataManager::Get().achievement; }
int ScoreOf(int id) { return Saved().GetModel(id).score; }

AchievementData Row(int id, AchievementType type, std::vector<int> goals) {
  AchievementData row;
  row.id = id;
  row.type = type;
  // Has to run before goals is moved from, as it takes its length. Every step pays one gem, so the
  // gems owned later equal the number of claims.
  row.rewards.assign(goals.size(), GameRewardItem(RewardType::Gem, 1));
  row.goals = std::move(goals);
  return row;
}
void Use(std::vector<AchievementData> rows) {
  auto table = std::make_shared<TableAchievement>();
  table->configs = std::move(rows);
  AchievementManager::SetDataBaseAchievement(table);
}
bool Claim(int id) {
  // The id must be in the current table, since the row found is used without a check. A copy is
  // handed over, so the claim does not work on the table's own row.
  auto row = std::ranges::find(AchievementManager::database, id, &AchievementData::id);
  return AchievementManager::Claim(AchievementData(*row));
}

}  // namespace

TEST(Achievements, ALossLeavesTheStepsThatWereReached) {
  struct Case {
    int claimed, wins, afterLoss, claims;  // claims: how many steps can then be claimed
  };
  // A loss keeps the sum of the unclaimed goals that the wins cover and drops the rest. With goals
  // 3, 5 and 10, 9 wins leave 3 + 5 = 8 and 30 leave 18. With the first step claimed, 7 wins leave
  // 5.
  for (const Case& one : {Case{0, 2, 0, 0}, Case{0, 3, 3, 1}, Case{0, 4, 3, 1}, Case{0, 9, 8, 2},
                          Case{0, 30, 18, 3}, Case{1, 4, 0, 0}, Case{1, 7, 5, 1}, Case{3, 6, 0, 0}}) {
    SCOPED_TRACE(testing::Message() << one.claimed << " claimed, " << one.wins << " wins");
    EngineTest engine;
    Use({Row(6, AchievementType::Normal, {3, 5, 10})});
    Saved().SetClaimStep(6, one.claimed);
    for (int i = 0; i < one.wins; ++i) AchievementManager::CountWinLevelInARow();
    AchievementManager::GameLoseEvent();
    EXPECT_EQ(ScoreOf(6), one.afterLoss);
    int claims = 0;
    while (Claim(6)) ++claims;
    EXPECT_EQ(claims, one.claims);
    // Each claim takes its goal off the score, so after the last one nothing may remain.
    EXPECT_EQ(ScoreOf(6), 0);
    EXPECT_EQ(CurrencyManager::GetGem(), claims);
  }
}

TEST(Achievements, ADayThatReachedItsGoalWaitsForTheClaim) {
  constexpr int64_t kDay = 86'400'000;
  EngineTest engine;
  Use({Row(8, AchievementType::CountWinsADay, {3, 5})});
  auto win = [](int times) {
    while (times--) AchievementManager::CountWinLevelInOneDay();
  };
  win(2);
  Time::ShiftDeviceClock(kDay);
  AchievementManager::CheckResetWinLevelInOneDay();
  // Two wins are short of the first goal of 3, so the new day starts from nothing.
  EXPECT_EQ(ScoreOf(8), 0) << "too few yesterday";
  win(3);
  Time::ShiftDeviceClock(kDay);
  AchievementManager::CheckResetWinLevelInOneDay();
  // Three wins reached the goal, so their score stays until it is claimed. These two are kept
  // aside and become the score right after the claim.
  win(2);
  EXPECT_EQ(ScoreOf(8), 3) << "yesterday's";
  EXPECT_TRUE(Claim(8));
  EXPECT_EQ(ScoreOf(8), 2) << "today's";
  win(4);
  EXPECT_EQ(ScoreOf(8), 6);
  EXPECT_TRUE(Claim(8));
  // The 6 wins covered the goal of 5, which was the last step, so there is nothing more to claim.
  EXPECT_FALSE(Claim(8));
}

TEST(Achievements, AnEarlierLevelPlayedAgainTakesNothingBack) {
  EngineTest engine;
  AchievementData row = Row(16, AchievementType::CountWinLevel, {10, 40});
  row.restId = GamePlay::GamePlayManager::currentRes = 1;
  Use({row});
  // The score follows the highest level won, so winning level 5 after level 40 must not lower it.
  for (int level : {40, 5}) {
    GamePlay::GamePlayManager::currentLevel = level;
    AchievementManager::CountWinLevelInRest();
  }
  EXPECT_EQ(ScoreOf(16), 40);
}

TEST(Achievements, ALevelADayCountsOnce) {
  EngineTest engine;
  for (int days : {0, 0, 1, 30, 0}) {
    // The factor must be 64 bits wide: 30 days are 2,592,000,000 milliseconds, more than a 32-bit
    // int holds. The five plays fall on three different days, hence the 3 below.
    Time::ShiftDeviceClock(days * int64_t{86'400'000});
    AchievementManager::CountPlayOneLevelPerDay();
  }
  EXPECT_EQ(ScoreOf(12), 3);
}

TEST(Achievements, AWonLevelCountsWhatHappenedInIt) {
  InLevelOf(1, 5, [](GamePlay::GamePlayManager& level) {
    auto& count = level.dataCount;
    count.smile = 6;
    count.cusServed = 8;
    count.combo_x4 = 2;
    count.no_burn = 1;
    // Filled in before the win is handled, because that is when the counts of the level go into
    // the achievements.
    AchievementManager::dicFoodServe = {{"burger", 4}, {"burger_full", 1}, {"fries", 5}};
    level.HandleGameWin();
    Driver::Wait(5);
    // Expected score by achievement id: the 6 smiles arrive at 1, the 8 customers served at 28 and
    // the 2 combos at 10.
    std::map<int, int> wanted{{1, 6},  {28, 8}, {10, 2}, {25, 0}, {26, 1},
                              {27, 1}, {6, 1},  {8, 1},  {13, 5}, {16, 5}};
    for (auto [id, score] : wanted) EXPECT_EQ(ScoreOf(id), score) << id;
    EXPECT_EQ(ScoreOf(2), CurrencyManager::GetCoin(1)) << "coins";
  });
}

TEST(Achievements, RowsKeepTheirPlacesUntilTheListIsOpenedAgain) {
  OnMap([] {
    for (auto [id, score] : {std::pair{28, 70}, {1, 39}, {2, 900}}) Saved().SetScore(id, score);
    DataManager::Get().tutorial.SetInt("achievement", 1);
    AchievementManager::SortListAchievement();
    auto title = [](int row) {
      return Driver::TextOf("achievement_item(" + std::to_string(row) + ")/txtTitle");
    };
    EXPECT_TRUE(Driver::IsShown("btnAchievement/redDot"));
    Driver::Tap("UIMap/btnAchievement");
    Driver::Wait(1);
    std::string first = title(0), second = title(1);
    int coins = CurrencyManager::GetCoin(1);
    Driver::Tap("achievement_item(0)/btnClaim");
    // The coins are there right after the tap, before the two seconds of waiting below.
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 50);
    Driver::Wait(2);
    EXPECT_EQ(title(0), first);
    EXPECT_FALSE(Driver::IsShown("achievement_item(0)/btnClaim"));
    Driver::Tap("UIAchievement/btnClose");
    Driver::Wait(1.5);
    EXPECT_FALSE(TutorialMapManager::Instance().HasTutData("achievement_map")) << "nobody need show the way";
    EXPECT_FALSE(Driver::IsShown("btnAchievement/redDot"));
    Driver::Tap("UIMap/btnAchievement");
    Driver::Wait(1);
    // Opening the list again sorts it anew, so the claimed row gives up its place to the one that
    // was second.
    EXPECT_EQ(title(0), second);
  });
}

// Killed so many frames after the tap.
TEST(Achievements, AClaimIsNeitherLostNorPaidTwice) {
  // From a kill straight after the press to one a second or so later, so that it falls before,
  // during and after whatever the claim still has to do.
  for (int frames : {0, 1, 2, 20, 60}) {
    SCOPED_TRACE(frames);
    Play play;
    play.RunEngine([] {
      DataManager::Get().GetDataMap(1).SetLevel(3);
      DataManager::Get().tutorial.SetInt("achievement", 1);
      Saved().SetScore(28, 70);
    });
    auto open = [] {
      WaitForQuietMap();
      Driver::Tap("UIMap/btnAchievement");
      Driver::Wait(1);
    };
    play.Run([&] {
      open();
      // Presses the button itself, so that the frames are counted from this very moment.
      Driver::Find("achievement_item(0)/btnClaim")->GetComponent<Button>()->Press();
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    play.Run([&] {
      open();
      // If the kill came before the claim was saved, score and step are unchanged and the player
      // claims again. Either way there must be one step and 50 coins: 0 would be a lost reward,
      // 100 a double one.
      if (ScoreOf(28) && Saved().GetModel(28).cls == 0) Driver::Tap("achievement_item(0)/btnClaim");
      EXPECT_EQ(Saved().GetModel(28).cls, 1);
      EXPECT_EQ(CurrencyManager::GetCoin(1), 50);
    });
  }
}

// Of every restaurant: a step must be within reach, and told in both languages.
TEST(Achievements, AllThatAreShippedCanBeReached) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(TableManager::Instance().Init());
    Json english = Json::Parse(Files::Read(App::Settings().content + "/texts/en/goals.json").value());
    Json vietnamese = Json::Parse(Files::Read(App::Settings().content + "/texts/vi/goals.json").value());
    std::set<int> seen;
    const auto& rows = TableManager::Instance().tableAchievement->configs;
    EXPECT_GE(AchievementManager::database.size(), 21u);
    for (const AchievementData& row : rows) {
      SCOPED_TRACE(row.id);
      EXPECT_TRUE(seen.insert(row.id).second);
      EXPECT_EQ(row.goals.size(), row.rewards.size());
      EXPECT_LE(row.goals.size(), 5u) << "more than there are stars and trophies";
      // Comparing with less_equal demands strictly rising goals, so a pair such as 5, 5 fails too.
      EXPECT_TRUE(std::ranges::is_sorted(row.goals, std::less_equal()));
      for (const char* part : {"title", "content"}) {
        std::string term = std::string("Achievement/") + part + "_achi" + std::to_string(row.id);
        EXPECT_TRUE(english.Find(term) && vietnamese.Find(term)) << term;
      }
      if (row.type == AchievementType::CountWinLevel) {
        // The goals are rising, so the last is the highest and checking it covers the others.
        EXPECT_LE(row.goals.back(), RestDataManager::GetTotalLevel(row.restId));
      }
      if (row.type != AchievementType::CountUpgrade) continue;
      // The upgrade data is looked up next, so a restaurant that is not on the device is installed
      // first.
      if (!Decorate::DecorateManager::IsOnDevice(row.restId)) LevelRun::Install(row.restId);
      const UpgradeConfig* kitchen = UpgradeManager::GetUpgradeDatas(row.restId);
      ASSERT_TRUE(kitchen);
      // A goal is a level that maxItemUpgrade items have to reach, so the kitchen needs at least
      // that many entries of that level.
      for (int level : row.goals)
        EXPECT_GE(std::ranges::count(kitchen->data, level, &UpgradeData::level), row.maxItemUpgrade);
    }
  });
}
