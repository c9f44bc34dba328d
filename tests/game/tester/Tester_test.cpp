/*
 * Checks who gets the tester's tools and what these do to a balance, a level's outcome and the
 * rows of players. CheckShowCheatBtn decides from the server's list and the connection, while
 * ShowCheatBtn and HideCheat switch the tools directly for the tests that are not about
 * permission. The panel starts folded, so btnCheat is tapped before its fields and buttons.
 */
#include <gtest/gtest.h>

#include "engine/canvas/ScreenFile.h"
#include "game/data/DataMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/social/PersonRow.h"
#include "game/tester/CheatManager.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"
#include "tools/robot/hands/LevelRun.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

// The tap comes first because Driver::Type names no field: the text goes to whatever has the
// focus.
static void Type(const std::string& field, const std::string& text) {
  Driver::Tap("CheatPanel/" + field);
  Driver::Type(text);
}

TEST(Tester, OnlyADeviceThatTheServerNamesHasTheTools) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    EXPECT_FALSE(Driver::IsShown("CheatPanel/btnCheat"));
    EXPECT_FALSE(Driver::IsShown("UIMap/inputLevel"));
    // The list holds this device's own id, and the check is run again because the one at arrival
    // came before the list.
    server.Steer(R"({"testers":[")" + DataLoginUtils::GetDeviceID() + R"("]})");
    CheatManager::Instance().CheckShowCheatBtn();
    Driver::Until("CheatPanel/btnCheat", 5);
    EXPECT_TRUE(Driver::IsShown("UIMap/inputLevel"));
    EXPECT_FALSE(Driver::IsShown("CheatPanel/cheatRoot"));

    int64_t gems = DataManager::Get().GetGem();
    Driver::Tap("CheatPanel/btnCheat");
    Type("inputGem", "40");
    Type("inputHotel", "1");
    Type("inputLevel", "9");
    Driver::Tap("CheatPanel/btnApply");
    Driver::Tap("CheatPanel/btnApply");  // gems stay typed
    Driver::Tap("CheatPanel/btnAddLevel");
    // Two taps on apply add the 40 that stays in the field twice, so 80 in all.
    EXPECT_EQ(DataManager::Get().GetGem(), gems + 80);
    EXPECT_EQ(DataManager::Get().GetDataMap(1).Level(), 9);

    Driver::Tap("CheatPanel/chooseCardDropdown");
    Driver::Tap("chooseCardDropdown/option(2)");
    EXPECT_EQ(Driver::TextOf("chooseCardDropdown/caption"), "CardInstantServe");

    // Being on the list is not enough: without a connection the next check takes the button away
    // again.
    Device::isOnline = false;
    CheatManager::Instance().CheckShowCheatBtn();
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("CheatPanel/btnCheat"));
  });
}

TEST(Tester, ALevelIsWonOrLostAtATap) {
  Play play;
  play.Run([] {
    for (bool isWon : {true, false}) {
      LevelRun::Start(1, 4);
      CheatManager::Instance().ShowCheatBtn();
      Driver::Tap("CheatPanel/btnCheat");
      Driver::Tap(isWon ? "CheatPanel/btnWin" : "CheatPanel/btnLose");
      Driver::Until(isWon ? "UIGameWin" : "UIGameLose", 10);
      EXPECT_EQ(GamePlayManager::previousState,
                isWon ? GamePreviousState::Win : GamePreviousState::NotEnoughCoin);
    }
  });
}

TEST(Tester, SeesTheNumbersOfPlayersAndTeams) {
  OnMap([] {
    for (bool isTester : {false, true}) {
      // The switch is set before the screen is created.
      isTester ? CheatManager::Instance().ShowCheatBtn() : CheatManager::Instance().HideCheat();
      for (const char* list : {"MyTeamModule", "LeagueModule"}) {
        Node* screen = ScreenFile::Create(std::string("Prefabs/UI/SocialUI/") + list, &World::SceneRoot());
        PersonRow* row = screen->GetInChildren<PersonRow>().front();
        row->ShowPlayer(7);
        ASSERT_TRUE(row->txtUserId) << list;
        EXPECT_EQ(row->txtUserId->node().activeSelf(), isTester) << list;
      }
    }
  });
}
