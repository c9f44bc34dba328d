#include <gtest/gtest.h>

#include "engine/data/SettingsStore.h"
#include "game/data/DataManager.h"
#include "game/server/APIServerManager.h"
#include "game/server/DataLoginUtils.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"

namespace {

// Somebody who has won three levels: the game opens on the map.
void HavePlayed(Play& play) {
  play.RunEngine([] { DataManager::Get().SetLevel(1, 3); });
}

bool IsLoggedIn() { return APIServerManager::Instance().IsLoggedIn(); }

void LogIn() {
  for (int i = 0; i < 60 * 20 && !IsLoggedIn(); ++i) App::Step(Driver::kFrame);
  ASSERT_TRUE(IsLoggedIn());
}

}  // namespace

TEST(Account, ChangesReachTheServerWithinThreeSecondsAndNothingElse) {
  GameServer server;
  Play play;
  play.settings.server = server.url();
  HavePlayed(play);
  play.Run([&] {
    LogIn();
    int player = DataLoginUtils::SyncUserId();
    Driver::Wait(8);  // what the start itself changes
    server.TakeBodies("");
    DataManager::Get().SetGem(77);
    Driver::Wait(3.2);
    std::vector<Json> pushed = server.TakeBodies("/player/merge_client_data");
    ASSERT_EQ(pushed.size(), 1);
    EXPECT_EQ(pushed[0].Write(), R"({"cr_i":{"ch":{"pg":77}}})");
    EXPECT_EQ(server.SavedGame(player).Find("cr_i")->Find("pg")->AsInt(), 77);
    EXPECT_EQ(server.SavedGame(player).Find("cr_i")->Find("lv1")->AsInt(), 3);
    Driver::Wait(7);
    EXPECT_TRUE(server.TakeRequests().size() < 100);
  });
}
