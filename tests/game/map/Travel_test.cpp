/*
 * Travels from the map to restaurant 2 and checks that one of its foods can be loaded on arrival,
 * without a level being started there.
 */
#include "game/map/Travel.h"

#include "game/gameplay/ResourceManager.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

TEST(Travel, GuestsOrderWhatIsServedThereAlsoBeforeTheFirstLevel) {
  GameServer server;
  Phone phone(server, 30);
  phone.Run([&] {
    WaitForQuietMap();
    bool hasArrived = false;
    Travel::To(2, [&] { hasArrived = true; });
    Driver::Wait(2);
    ASSERT_TRUE(hasArrived);
    EXPECT_TRUE(GamePlay::ResourceManager::Instance().LoadFoodObject("gyoza"));
  });
}
