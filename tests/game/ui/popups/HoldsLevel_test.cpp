// What comes by itself must not cost a level or a mini-game that is being played.
#include "game/ui/popups/HoldsLevel.h"

#include "game/core/SceneName.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/server/mail/EmailManager.h"
#include "game/server/requests/ServerGift.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIGameReward.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"
#include "tests/game/server/Account.h"

namespace {

using GamePlay::GamePlayManager;

bool IsIn(const char* screen, double atMost = 10) {
  return WaitFor([=] { return Driver::IsShown(screen); }, atMost);
}

// The number of guests created so far tells whether the level runs: it stands still while the
// level is held. It needs a level to be loaded, which the test asserts before the first call.
int Guests() { return GamePlayManager::Instance()->countCusCreat; }

}  // namespace

// The same account is played on another device, so a box asks what to do once a request has
// brought the news. The level below must create no guest in 20 s. Then two troubles are tried: a
// sign-in that gets no answer, after which play goes on, and a copy of the game that fails to
// arrive, after which the local game is chosen.
TEST(HoldsLevel, ALevelWaitsUntilItIsSettledWhichDevicePlays) {
  GameServer server;
  Phone phone(server, 8);
  phone.Run([&] {
    DataManager::Get().SetLevel(2, 6);  // with many guests
    Arrive();
    SignIn();
    WaitForQuietMap();
    GamePlay::TutorialController::isOff = true;
    PlayElsewhere(server, 200);
    Driver::Tap("UIMap/btnPlay2");
    TapWhenThere("UILevelGoal/btnPlay");
    EmailManager::FetchNewEmailData();  // any request is told
    ASSERT_TRUE(WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }));
    ASSERT_TRUE(IsIn("UIMsgBox/btnYes"));
    Driver::Wait(20);
    EXPECT_EQ(Guests(), 0) << "the level began below the box";

    DataManager::Get().SetGem(5);  // so that there are two games to choose from

    // Without an answer the player plays on.
    server.Steer(R"({"faults":[{"path":"/auth/*","cut":0}]})");
    Driver::Tap("UIMsgBox/btnYes");
    // The level must start by itself within 4 s of the failed sign-in.
    ASSERT_TRUE(WaitFor([] { return Guests() > 0; }, 4));

    server.Steer(R"({"faults":[{"path":"/player/get_client_data","delay":4,"status":500}]})");
    TapWhenThere("UIChooseData/serverData/btnChoose");
    // Taken just after the server's game was chosen. The reply comes 4 s late and with an error,
    // and until the box reports it the count may not rise.
    int guests = Guests();
    ASSERT_TRUE(IsIn("UIMsgBox/btnYes"));
    EXPECT_EQ(Guests(), guests) << "it went on while the copy was awaited";
    TapWhenThere("UIMsgBox/btnYes");
    TapWhenThere("UIChooseData/localData/btnChoose");
    // Choosing the local game lets the level go on from where it was held.
    EXPECT_TRUE(WaitFor([=] { return Guests() > guests; }));
  });
}

// The gift opens while the level's goal is still on show. For 10 s no lesson may appear; once the
// gift is claimed the lesson comes, and following it brings the first guests.
TEST(HoldsLevel, ALessonWaitsUntilAGiftIsTaken) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGoal"); }));
    Rewards::Show({{RewardType::Gem, 5}});
    Driver::Wait(10);
    EXPECT_FALSE(Lessons::IsShown()) << "it would lie above the gift";
    Driver::Tap("UIGiftBox/btnClaim");
    ASSERT_TRUE(WaitFor(&Lessons::IsShown, 10));
    Lessons::Follow();
    EXPECT_TRUE(WaitFor([] { return CustomerManager::Instance()->CountGuests() > 0; }, 10));
  });
}

// The gems are credited at once, but the box is put off: during the level there is neither a box
// nor a pause. It opens after the map has loaded.
TEST(HoldsLevel, AGiftThatComesLateWaitsForTheMap) {
  InLevel(8, [](GamePlayManager& level) {
    int gems = CurrencyManager::GetGem();
    ServerGift::Claim({"late"}, {{RewardType::Gem, 5}}, {});
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 5);
    Driver::Wait(1);
    EXPECT_FALSE(UIUtils::gameReward || level.IsPause());
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    EXPECT_TRUE(WaitFor([] { return GameUtils::InSceneMap() && UIUtils::gameReward; }));
  });
}

// The choice of a game opens over a level that the player paused himself. Closing it must lift
// only its own hold, so the level stays paused until the player taps continue.
TEST(HoldsLevel, APausedLevelStaysSo) {
  InLevel(8, [](GamePlayManager& level) {
    UiTopbarGameplay::Instance()->OnClickBtnPause();
    APIServerManager::Instance().ShowChoicePopupMultipleLogin({});
    TapWhenThere("UIChooseData/localData/btnChoose");
    Driver::Wait(1);
    EXPECT_TRUE(level.isPaused);
    Driver::Tap("UIGamePause/btnContinue");
    Driver::Wait(1);
    EXPECT_FALSE(level.isPaused);
  });
}
