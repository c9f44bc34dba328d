/*
 * Checks how points are placed between the steps of a reward ladder, and when a gift is still
 * unclaimed.
 */
#include "game/events/Ladder.h"

#include <gtest/gtest.h>

TEST(Ladder, TellsTheWayToTheNextStep) {
  // FromSteps takes distances, so the goals lie at 0, 50, 100 and 200: 60 points are 10 of 50
  // towards goal 2.
  Ladder ladder = Ladder::FromSteps({0, 50, 50, 100});
  struct Case {
    int points;
    Ladder::Place place;
  };
  for (const auto& [points, place] :
       {Case{0, {1, 0, 50}}, Case{49, {1, 49, 50}}, Case{50, {2, 0, 50}}, Case{60, {2, 10, 50}},
        Case{200, {4, 100, 100}}, Case{900, {4, 100, 100}}})
    EXPECT_EQ(ladder.At(points), place) << points;
  EXPECT_EQ(Ladder({5, 10, 20}).At(3), (Ladder::Place{0, 3, 5}));
  EXPECT_EQ(Ladder({}).At(3), Ladder::Place{});
}

TEST(Ladder, KnowsUnclaimedGifts) {
  Ladder ladder({0, 50, 100});
  EXPECT_TRUE(ladder.HasGift(0, {}));
  EXPECT_FALSE(ladder.HasGift(49, {0}));
  EXPECT_TRUE(ladder.HasGift(50, {0}));
  EXPECT_FALSE(ladder.HasGift(999, {2, 0, 1}));
}
