// What the reef's tiles give reaches every balance that is shown.
#include "game/data/CurrencyManager.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/events/InOcean.h"

using namespace EventOcean::GameTab;

// Every tile of the first stage gets the same prize, so it does not matter which one is turned.
// Only the first tile that can open is pressed; a second would add its prize too.
static void TurnTileWith(RewardType type, int number) {
  GameRewardItem prize;
  prize.type = type;
  prize.number = number;
  for (TileReward& tile : GameBoardManager::gameStages[0].tileReward) tile.reward = {prize};
  for (TileItem* tile : GameBoardController::Instance()->node().GetInChildren<TileItem>(false))
    if (tile->CanOpen()) return tile->btnTile->Press();
}

TEST(OceanBalances, FollowATileThoughItsScreenIsClosedEarly) {
  Reef().Run([] {
    DataManager::Get().ocean.SetSeashell(100);
    Driver::Tap("UIMap/btnOcean");
    Driver::Wait(1);
    if (!Driver::IsShown("UIAmazingOcean/gameTab")) Driver::Tap("UIAmazingOcean/game");
    Driver::Wait(0.5);
    TurnTileWith(RewardType::FISH_CARD, 9);
    Driver::Wait(3.2);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtFishCard"), "9");

    // Read before the tile is turned, because the prize may be booked at once. The popup then
    // closes without waiting for the tile, and the map's label must still show exactly 200 more.
    int coins = CurrencyManager::GetCoin(1);
    TurnTileWith(RewardType::Coin, 200);
    PopupManager::Instance().ClosePopups(UIConstants::UIAmazingOcean);
    Driver::Wait(2);
    EXPECT_EQ(Driver::TextOf("UIMap/txtCoin"), std::to_string(coins + 200));
  });
}
