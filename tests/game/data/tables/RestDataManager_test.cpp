/*
 * Sets up small lists of restaurants with RestDataManager::Init and checks its answers about
 * order, regions, challenge levels and the newest restaurant to play, with unknown ids and an
 * empty list included.
 */
#include "game/data/tables/RestDataManager.h"

#include <gtest/gtest.h>

#include "game/data/DataManager.h"
#include "tests/Play.h"

namespace {

// Restaurants in the order 1, 5, 3, where the last one is only announced.
void OpenThreeRestaurants() {
  std::vector<MapData> list = {{1, 1}, {5, 2}, {3, 2}};
  list[0].total_level = 40;
  list[0].start_level_challenge = 41;
  list[2].coming_soon = 1;
  RestDataManager::Init(list);
}

}  // namespace

TEST(RestDataManager, NeighboursAreThoseOfTheTable) {
  OpenThreeRestaurants();
  EXPECT_EQ(RestDataManager::FindNextMapData(1)->rest_id, 5);
  // At either end the restaurant is its own neighbour; an id that is not in the list gives null.
  EXPECT_EQ(RestDataManager::FindNextMapData(3)->rest_id, 3);
  EXPECT_EQ(RestDataManager::FindPreviousMapData(3)->rest_id, 5);
  EXPECT_EQ(RestDataManager::FindPreviousMapData(1)->rest_id, 1);
  EXPECT_EQ(RestDataManager::FindNextMapData(2), nullptr);
  // Restaurant 3 stands last but is only announced, so 5 counts as the last.
  EXPECT_EQ(RestDataManager::GetLastRestId(), 5);
  EXPECT_TRUE(RestDataManager::IsPrevNewHotel(5));
  EXPECT_EQ(RestDataManager::GetListRegionId(), (std::vector<int>{1, 2}));
}

TEST(RestDataManager, AnUnknownRestaurantHasForgivingAnswers) {
  OpenThreeRestaurants();
  EXPECT_EQ(RestDataManager::GetTotalLevel(9), 40);
  EXPECT_EQ(RestDataManager::GetRegionIdByMapId(9), 1);
  EXPECT_EQ(RestDataManager::GetHotelOrder(9), -1);
  EXPECT_FALSE(RestDataManager::IsLevelChallenge(99, 9));
  EXPECT_FALSE(RestDataManager::IsLevelChallenge(40, 1));
  EXPECT_TRUE(RestDataManager::IsLevelChallenge(41, 1));
  EXPECT_TRUE(RestDataManager::IsLevelChallenge(1, 5));  // without a first challenge level all are
  // Init replaces the list, so nothing of the three restaurants is left to answer from.
  RestDataManager::Init({});
  EXPECT_EQ(RestDataManager::GetLastRestId(), -1);
  EXPECT_FALSE(RestDataManager::IsPrevNewHotel(1));
}

TEST(RestDataManager, TheNewestRestaurantToPlayIsOneThatIsOnTheDevice) {
  EngineTest engine;
  OpenThreeRestaurants();
  EXPECT_EQ(RestDataManager::GetNewestUnlockedRestId(), 1);
  DataManager::Get().SetUnLock(5, 1);
  EXPECT_EQ(RestDataManager::GetNewestUnlockedRestId(), 5);
  EXPECT_EQ(RestDataManager::GetNewestMapDataCanPlay().rest_id, 1);  // the package of 5 was never downloaded
  // The list gives restaurant 1 a total of 40, so the 0 shows that this is not its entry there but
  // a bare MapData.
  EXPECT_EQ(RestDataManager::GetNewestMapDataCanPlay().total_level, 0);
}
