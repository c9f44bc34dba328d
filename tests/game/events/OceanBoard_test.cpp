#include <climits>

#include "game/events/stages/ocean/GameBoardManager.h"
#include "tests/game/events/InOcean.h"

using EventOcean::GameTab::GameBoardManager;

TEST(Ocean, ASavedOrderThatDoesNotNameEachTileOnceIsDealtAnew) {
  Reef reef;
  reef.Run([] {
    const std::vector<int> whole = GameBoardManager::GetOrder(0);
    for (int wrong : {INT_MIN, 0, 999, whole[1]}) {
      std::vector<int> saved = whole;
      saved[0] = wrong;
      DataManager::Get().ocean.SetRandomTileListByIndex(0, saved);
      EXPECT_TRUE(std::ranges::is_permutation(GameBoardManager::GetOrder(0), whole)) << wrong;
    }
  });
}
