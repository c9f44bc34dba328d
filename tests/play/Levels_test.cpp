/*
 * Plays whole levels in a running game and judges whether they are neither too hard nor too easy.
 * Each test makes a Play and does its work in the function given to Run, where LevelRun goes to a
 * level and plays it; the last test instead measures where a node lies. Runs that are repeated
 * seed Random before Start, so that they differ in luck but can be had again.
 */
#include <gtest/gtest.h>

#include "engine/canvas/Screen.h"
#include "engine/data/Random.h"
#include "game/data/tables/RestDataManager.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "tests/Play.h"
#include "tools/robot/hands/LevelRun.h"

// A sample of levels; tools/robot/run plays them all.
struct LevelCase {
  int restaurant, level;
};
// gtest finds this by the type of its argument and shows a case as "1-18" instead of as bytes.
static void PrintTo(const LevelCase& which, std::ostream* out) {
  *out << which.restaurant << "-" << which.level;
}

class Levels : public testing::TestWithParam<LevelCase> {};

TEST_P(Levels, AMiddlingPlayerWinsWithALittleToSpare) {
  Play play;
  play.Run([] {
    int won = 0;
    for (uint64_t luck = 0; luck < 3; ++luck) {  // a hard level may be lost now and then
      Random::Seed(luck);
      LevelRun::Start(GetParam().restaurant, GetParam().level);
      PlayedLevel result = LevelRun::Play();
      won += result.won;
      // Checked in each of the three runs: a goal passed by seven tenths or more is too easy.
      EXPECT_LT(result.spare, 0.7);
      EXPECT_EQ(result.covered, "") << "these lie under something else";
    }
    EXPECT_GE(won, 2);
  });
}
// The first and the last level of each restaurant, and between them some by the clock, with a ban, for smiles
// and for one dish.
INSTANTIATE_TEST_SUITE_P(Sample, Levels,
                         testing::Values(LevelCase{1, 1}, LevelCase{1, 4}, LevelCase{1, 18}, LevelCase{1, 40},
                                         LevelCase{2, 1}, LevelCase{2, 31}, LevelCase{2, 40}, LevelCase{3, 1},
                                         LevelCase{3, 40}, LevelCase{4, 1}, LevelCase{4, 40}, LevelCase{5, 1},
                                         LevelCase{5, 40}, LevelCase{6, 1}, LevelCase{6, 40}));

// Not everybody is quick, or brings savings.
TEST(Level, ARestaurantsFirstIsWonCalmlyInTheKitchenAsItOpens) {
  for (int restaurant = 1; restaurant <= 6; ++restaurant) {
    SCOPED_TRACE(restaurant);
    Play play;
    play.Run([&] {
      // Here all three runs must be won, not just two of them.
      for (uint64_t luck = 0; luck < 3; ++luck) {
        Random::Seed(luck);
        LevelRun::Start(restaurant, 1);
        EXPECT_TRUE(LevelRun::Play({.secondsPerTap = 0.7}).won);
      }
      EXPECT_EQ(UpgradeUtils::GetUpgradedCount(restaurant), 0);
      // The coins that the maps give for this restaurant; without such a reward it stays 0, and
      // the check below fails unless the upgrade is free.
      int gift = 0;
      for (const MapData& map : RestDataManager::GetListMapData())
        for (const GameRewardItem& reward : map.rewards)
          if (map.rest_id == restaurant && reward.type == RewardType::Coin) gift = reward.number;
      if (restaurant > 1) {
        EXPECT_GE(gift, Present(UpgradeUtils::FindRecommendItem(restaurant)).costCoin);
      }
    });
  }
}

TEST(Level, AnEndlessGameGetsHarderUntilItIsLost) {
  Play play;
  play.Run([] {
    LevelRun::StartEndless(1);
    PlayedLevel result = LevelRun::Play();
    EXPECT_TRUE(result.isForbidden);
    EXPECT_GE(result.stage, 4);
  });
}

TEST(Level, IsLostByWhoeverIdles) {
  Play play;
  play.Run([] {
    LevelRun::Start(1, 1);
    EXPECT_FALSE(LevelRun::Play({.isIdle = true}).won);
  });
}

TEST(Level, ShowsTheLowestRowOfTheKitchenOnAWidePhone) {
  Play play;
  play.settings.width = 880;
  play.settings.height = 396;
  play.Run([] {
    LevelRun::Start(1, 1);
    // Find is dereferenced at once, so the tray has to be there first.
    Driver::Until("tray_patty", 10);
    Node& tray = *Driver::Find("tray_patty");
    Rect box = tray.LocalRect();
    // The lower corner of the tray, brought from its own space into the world's, may not lie under
    // the lower edge of the screen.
    EXPECT_GE((tray.WorldMatrix() * Vec2{box.x, box.y}).y, -Screen::kUnitsHigh / 2);
  });
}
