/*
 * Lets Player play to 1, 7 and then checks that the tutorial data holds 1 for five lessons; a
 * skipped one is named.
 */
#include <gtest/gtest.h>

#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "tests/Play.h"
#include "tools/robot/hands/Player.h"

// From the first launch on, with nothing prepared.
TEST(Road, ANewPlayerIsLedThroughTheFirstLevels) {
  Play play;
  play.Run([] {
    Player().PlayTo(1, 7);
    for (const char* lesson : {"map_play", "star_gift", "first_upgrade", "delivery1", "delivery2"})
      EXPECT_EQ(DataManager::Get().tutorial.GetInt(lesson), 1) << lesson;
  });
}
