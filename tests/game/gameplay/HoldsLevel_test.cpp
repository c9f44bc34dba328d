// What comes by itself must not cost a level or a mini-game that is being played.
#include "game/gameplay/HoldsLevel.h"

#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/server/mail/EmailManager.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"
#include "tests/game/server/Account.h"

namespace {

using GamePlay::GamePlayManager;

bool IsIn(const char* screen, double atMost = 10) {
  return WaitFor([=] { return Driver::IsShown(screen); }, atMost);
}

// Reads through the running level, so a level must exist before this is called.
int Guests() { return GamePlayManager::Instance()->countCusCreat; }

}  // namespace

TEST(HoldsLevel, ALevelWaitsUntilItIsSettledWhichDevicePlays) {
  GameServer server;
  Phone phone(server, 8);
  phone.Run([&] {
    DataManager::Get().SetLevel(2, 6);  // with many guests
    Arrive();
    SignIn();
    WaitForQuietMap();
    GamePlay::TutorialController::isOff = true;
    LogInElsewhere(server);
    Driver::Tap("UIMap/btnPlay2");
    TapWhenThere("UILevelGoal/btnPlay");
    EmailManager::FetchNewEmailData();  // any request is told
    ASSERT_TRUE(WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }));
    ASSERT_TRUE(IsIn("UIMsgBox/btnYes"));
    // Once the box is closed, the first guest has to come within four seconds, so twenty seconds
    // without one show that the level is held and not merely slow to begin.
    Driver::Wait(20);
    EXPECT_EQ(Guests(), 0) << "the level began below the box";

    // Without an answer the player plays on.
    server.Steer(R"({"faults":[{"path":"/auth/*","cut":0}]})");
    Driver::Tap("UIMsgBox/btnYes");
    ASSERT_TRUE(WaitFor([] { return Guests() > 0; }, 4));

    // The copy is answered after four seconds, and then with status 500. That leaves a span in
    // which the player has chosen but the outcome is still open.
    server.Steer(R"({"faults":[{"path":"/player/get_client_data","delay":4,"status":500}]})");
    TapWhenThere("UIChooseData/serverData/btnChoose");
    // Taken right after the choice, so that a guest who comes in during the delay shows up as a
    // difference once the box appears.
    int guests = Guests();
    ASSERT_TRUE(IsIn("UIMsgBox/btnYes"));
    EXPECT_EQ(Guests(), guests) << "it went on while the copy was awaited";
    TapWhenThere("UIMsgBox/btnYes");
    TapWhenThere("UIChooseData/localData/btnChoose");
    EXPECT_TRUE(WaitFor([=] { return Guests() > guests; }));
  });
}

TEST(HoldsLevel, APausedLevelStaysSo) {
  InLevel(8, [](GamePlayManager& level) {
    UiTopbarGameplay::Instance()->OnClickBtnPause();
    APIServerManager::Instance().ShowChoicePopupMultipleLogin({});
    // Answering the choice may end the hold it brought, but not the pause the player asked for. A
    // resume that ignored the earlier pause would fail the check below.
    TapWhenThere("UIChooseData/localData/btnChoose");
    Driver::Wait(1);
    EXPECT_TRUE(level.isPaused);
    Driver::Tap("UIGamePause/btnContinue");
    Driver::Wait(1);
    EXPECT_FALSE(level.isPaused);
  });
}
