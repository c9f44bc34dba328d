// Which saved game holds when an account is played on two devices, or when one of them or the server has lost
// some of it.
#include <filesystem>
#include <optional>

#include "engine/time/Time.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataFashion.h"
#include "game/data/DataMap.h"
#include "game/data/DataSyncUtils.h"
#include "game/monetisation/store/Purchase.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "game/start/GameSceneManager.h"
#include "game/start/LoadingController.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/Rewards.h"
#include "tests/game/server/Account.h"

namespace fs = std::filesystem;

// 321 gems there and 5 here, until the player is asked which game to keep.
static void PlayOnBoth(const GameServer& server) {
  // Setting 5 gems gives the game something to send, by which it learns that another device has
  // logged in. Yes takes the game back, and as both copies have moved on, the choice follows. A
  // failed assertion leaves just this helper, and the calling test goes on.
  ArriveSignedIn();
  PlayElsewhere(server, 321);
  DataManager::Get().SetGem(5);
  TapWhenThere("UIMsgBox/btnYes");
  ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData/localData/btnChoose"); }));
}

// Who has played on since has something in both copies, and chooses.
TEST(TwoDevices, WhatADeviceHasLostIsStillOnTheServer) {
  struct Case {
    const char* stillHere;
    int level;
    bool isAsked;
  };
  for (const Case& one : {Case{"nothing", 3, false}, {"more", 7, true}}) {
    SCOPED_TRACE(one.stillHere);
    GameServer server;
    Phone phone(server);
    phone.Run([] { Arrive(); });
    // The phone's folder is set aside before the 1200 gems are earned and put back after they were
    // sent, so the phone has forgotten them while the server has not.
    std::string kept = phone.settings.data + ".kept";
    fs::copy(phone.settings.data, kept, fs::copy_options::recursive);
    phone.Run([] {
      Arrive();
      DataManager::Get().SetGem(1200);
      Driver::Wait(8);
    });
    fs::remove_all(phone.settings.data);
    fs::rename(kept, phone.settings.data);
    *phone.settings.startTime += 60'000;
    // Changes the saved game without playing it. Level 3 is nothing that would be missed, so the
    // server's copy comes back unasked; level 7 is progress that the server doesn't know.
    phone.RunEngine([&] { DataManager::Get().SetLevel(1, one.level); });
    phone.Run([&] {
      // The question comes up before the game has arrived on its map, so it is answered first.
      if (one.isAsked) ChooseLocal();
      Arrive();
      EXPECT_FALSE(Driver::IsShown("UIChooseData"));
      EXPECT_EQ(DataManager::Get().GetLevel(1), one.level);
      // Keeping the game here means keeping the older copy's 0 gems as well: the two copies are
      // not mixed.
      EXPECT_EQ(DataManager::Get().GetGem(), one.isAsked ? 0 : 1200);
      Json balances = *server.SavedGame(DataLoginUtils::SyncUserId()).Find("cr_i");
      EXPECT_EQ(balances.Find("lv1")->AsInt(), one.level);
    });
  }
}

// Once another device has played on with that, the player chooses.
TEST(TwoDevices, AServerThatIsBackWithAnOlderCopyTakesNothing) {
  for (bool isPlayedElsewhere : {false, true}) {
    SCOPED_TRACE(isPlayedElsewhere);
    Play host;
    // Both folders lie next to each other, so the server can be put back to its older state by a
    // rename.
    std::string folder = host.settings.data + "/now", older = host.settings.data + "/older";
    fs::create_directories(folder);
    std::optional<GameServer> server(folder);
    std::string port = server->url().substr(server->url().rfind(':') + 1);
    Phone phone(*server, 9);
    // Sends changes under a login of its own, as another device would, without running a second
    // phone.
    auto playElsewhere = [&](const char* changes) {
      server->Post("/player/merge_client_data", changes, LogInElsewhere(*server));
    };
    phone.Run([&] {
      ArriveSignedIn();
      playElsewhere(R"({"cr_i":{"ch":{"lv1":10}}})");
    });
    // Closed before the copy is made, so that its files are complete and at rest. This copy has
    // level 10.
    server.reset();
    fs::copy(folder, older);
    server.emplace(folder, port);
    phone.Run([&] {
      Arrive();
      ASSERT_EQ(DataManager::Get().GetLevel(1), 10);
      // Level 20 reaches the server after the copy was made, and is lost there when the copy
      // returns.
      DataManager::Get().SetLevel(1, 20);
      Driver::Wait(4);
    });
    server.reset();
    fs::remove_all(folder);
    fs::rename(older, folder);
    server.emplace(folder, port);
    server->Steer(R"({"clock":60})");  // tests are faster than the server's clock
    // With level 11 the older copy has been played on, so it can no longer be taken for a mere
    // step back, and the phone with 20 has to ask.
    if (isPlayedElsewhere) phone.RunEngine([&] { playElsewhere(R"({"cr_i":{"ch":{"lv1":11}}})"); });
    phone.Run([&] {
      if (isPlayedElsewhere) ChooseLocal();
      Arrive();
      // The phone's level holds in both rounds. Without the other device it is sent again unasked.
      EXPECT_EQ(DataManager::Get().GetLevel(1), 20);
      EXPECT_EQ(server->SavedGame(DataLoginUtils::SyncUserId()).Find("cr_i")->Find("lv1")->AsInt(), 20);
    });
  }
}

TEST(TwoDevices, AnOlderCopyThatComesBackWhileTheGameRunsIsMadeWholeAgain) {
  // What the phone does after the server has lost a save: it plays on, is left alone, signs out,
  // or signs out with a session that the server has forgotten as well.
  enum { PlaysOn, Lies, Leaves, LeavesUnknown };
  for (int then : {PlaysOn, Lies, Leaves, LeavesUnknown}) {
    SCOPED_TRACE(then);
    Play host;
    GameServer server(host.settings.data);
    Phone phone(server, 9);
    phone.Run([&] {
      ArriveSignedIn();
      int player = DataLoginUtils::SyncUserId();
      // The older copy waits in tables of the same database, so it can be put back while the
      // server runs. The time of the save goes with it, or the rows would look newer than they
      // are.
      ChangeAccounts(
          host.settings.data,
          "CREATE TABLE kept AS SELECT * FROM save; CREATE TABLE times AS SELECT saved_at FROM player");
      // A change outside "cr_i", which the gems below don't touch. To bring it back the phone has
      // to send more than what it changed last.
      DataManager::Get().fashion.SetOwnWaiter(9);
      Driver::Wait(4);
      Json whole = server.SavedGame(player);
      ChangeAccounts(host.settings.data,
                     "DELETE FROM save; INSERT INTO save SELECT * FROM kept; "
                     "UPDATE player SET saved_at = (SELECT saved_at FROM times)");
      Json older = server.SavedGame(player);
      if (then == PlaysOn) {
        DataManager::Get().SetGem(70);
        Driver::Wait(8);
        EXPECT_EQ(SavedGems(server, player), 70);
      } else if (then == Lies) {
        // Nothing is played, so nothing would be sent. Cutting the connections makes the phone
        // connect anew and find the older copy.
        server.Steer(R"({"cut_sockets":true})");
        Driver::Wait(12);
      } else {
        if (then == LeavesUnknown) ChangeAccounts(host.settings.data, "DELETE FROM session");
        SignOut();
      }
      int changed = 0;
      for (const auto& [category, contents] : whole.Members()) {
        // "cr_i" is left out because playing on changes it. Of the rest, just what the older copy
        // lacks is compared.
        if (category == "cr_i" || *older.Find(category) == contents) continue;
        ++changed;
        EXPECT_EQ(server.SavedGame(player).Find(category)->Write(), contents.Write()) << category;
      }
      // Without this the loop could pass without having compared anything.
      EXPECT_EQ(changed, 1);
    });
  }
}

// Who goes on first doesn't drop what the other one has played.
TEST(TwoDevices, AfterAServersOlderCopyTwoDevicesKeepTheirEvenings) {
  Play host;
  std::string folder = host.settings.data + "/now", older = host.settings.data + "/older";
  fs::create_directories(folder);
  std::optional<GameServer> server(folder);
  std::string port = server->url().substr(server->url().rfind(':') + 1);
  Phone first(*server, 9), second(*server, 3);
  // One evening: the game is started, a level is reached, and there is time to send it.
  auto playTo = [](int level) {
    Arrive();
    DataManager::Get().SetLevel(1, level);
    Driver::Wait(4);
  };
  first.Run(ArriveSignedIn);
  server.reset();
  // The copy is from level 9. After it the first phone reaches 12 and the second, going on from
  // there, 20.
  fs::copy(folder, older);
  server.emplace(folder, port);
  first.Run([&] { playTo(12); });
  second.Run([&] {
    Arrive();
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 12; }));
    playTo(20);
  });
  server.reset();
  fs::remove_all(folder);
  fs::rename(older, folder);
  server.emplace(folder, port);
  server->Steer(R"({"clock":60})");  // tests are faster than the server's clock
  // The server is back at 9 and the first phone, which knew 12, plays five more evenings to 17. By
  // then the server's copy has been saved again and again, and the second phone's 20 still must
  // not give way unasked.
  first.Run([&] {
    for (int level = 13; level < 18; ++level) playTo(level);
  });
  second.Run([&] {
    ChooseLocal();
    Arrive();
    EXPECT_EQ(DataManager::Get().GetLevel(1), 20);
  });
}

TEST(TwoDevices, ASecondDeviceFindsTheGameAsItWasLeft) {
  GameServer server;
  Phone first(server, 9), second(server, 3);
  first.Run([&] {
    Arrive();
    // The guest's 500 gems become the account's at this first login, as the account has no game
    // yet.
    DataManager::Get().SetGem(500);
    SignIn();
    Driver::Wait(4);
    DataManager::Get().SetGem(40);  // spent, so that less of it is further along
    DataManager::Get().SetCoin(1, 123);
    Driver::Wait(4);
  });
  second.Run([&] {
    Arrive();
    // This guest has more gems but a lower level. Signing in drops his 1000 and brings the
    // account's 40.
    DataManager::Get().SetGem(1000);
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 9; }));
    EXPECT_EQ(DataManager::Get().GetGem(), 40);
    EXPECT_EQ(DataManager::Get().GetCoin(1), 123);
    Arrive();
    DataManager::Get().SetGem(15);
    Driver::Wait(4);
  });
  // Nothing was played here since: the other device's game holds, though it has less of everything.
  first.Run([&] {
    Arrive();
    EXPECT_EQ(DataManager::Get().GetGem(), 15);
    EXPECT_EQ(DataManager::Get().GetCoin(1), 123);
  });
}

TEST(TwoDevices, WhoPlayedOnTwoDevicesChooses) {
  for (bool choosesServer : {true, false}) {
    SCOPED_TRACE(choosesServer);
    GameServer server;
    Phone first(server, 9), second(server, 3);
    first.Run([&] {
      ArriveSignedIn();
      // The 700 gems stay on this phone, so that the second one starts from the older copy and
      // both move on from it.
      Device::isOnline = false;
      DataManager::Get().SetGem(700);
      Driver::Wait(1);
    });
    second.Run([&] {
      Arrive();
      SignIn();
      ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 9; }));
      Arrive();
      DataManager::Get().SetGem(200);
      Driver::Wait(4);
    });
    // The choice outlives the game's end.
    first.Run([&] {
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData/serverData/btnChoose"); }));
      EXPECT_EQ(Driver::TextOf("UIChooseData/serverData/txtGem"), "200");
      // Killed with the question open. The next start has to ask again rather than take either
      // side.
      Play::Kill();
    });
    first.Run([&] {
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData/localData/btnChoose"); }));
      int player = DataLoginUtils::SyncUserId();
      EXPECT_EQ(SavedGems(server, player), 200) << "nothing is sent before the choice";
      // Kept to compare with at the end, as it tells whether the server's game was replaced.
      std::string standing = DataSyncUtils::GetStanding(server.SavedGame(player));
      // Changes made while the question is open must not be sent, nor may they answer it.
      DataManager::Get().SetCoin(1, 50);  // a gift
      Driver::Wait(2);
      // A copy that cannot be used is no way out of the choice.
      server.Steer(
          R"({"faults":[{"path":"/player/get_client_data","body":"{\"success\":1,\"data\":{\"cr_i\":5}}"}]})");
      if (choosesServer) {
        // The copy that comes has a number where "cr_i" should have its contents. The game says so
        // and returns to the choice, where the second tap gets a copy that can be used.
        Driver::Tap("UIChooseData/serverData/btnChoose");
        TapWhenThere("UIMsgBox/btnYes");
        Driver::Wait(1);
      }
      Driver::Tap(choosesServer ? "UIChooseData/serverData/btnChoose" : "UIChooseData/localData/btnChoose");
      Driver::Wait(10);
      EXPECT_EQ(DataManager::Get().GetGem(), choosesServer ? 200 : 700);
      EXPECT_EQ(SavedGems(server, player), choosesServer ? 200 : 700);
      // Choosing the server's game leaves its standing as it was. Choosing the one here has to
      // change it, so that the other device can tell that its own game was left behind.
      EXPECT_EQ(DataSyncUtils::GetStanding(server.SavedGame(player)) == standing, choosesServer)
          << "the other device would ask because of wins that were left";
    });
  }
}

// Though what was there was sent more often.
TEST(TwoDevices, WhatWasChosenOnOneDeviceHoldsOnTheOther) {
  GameServer server;
  Phone first(server, 9), second(server, 15);
  first.Run([&] {
    Arrive();
    SignIn();
    // Four saves from this phone, against few from the one whose game is chosen below. A mere
    // count of saves would let the first phone win.
    for (int gems = 1; gems < 5; ++gems) {
      DataManager::Get().SetGem(gems);
      Driver::Wait(4);
    }
  });
  second.Run([&] {
    Arrive();
    SignIn();
    ChooseLocal();
    Arrive();
  });
  first.Run([&] {
    Arrive();
    // The first phone takes level 15 without being asked, since nothing was played on it after its
    // last save.
    EXPECT_EQ(DataManager::Get().GetLevel(1), 15);
  });
}

// From then on nothing would be sent.
TEST(TwoDevices, WhoCannotGetTheServersCopyMayKeepTheOneHere) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    PlayElsewhere(server, 200);
  });
  // The fault lasts for the whole run, so the choice has to work without the server's copy ever
  // being readable.
  server.Steer(
      R"({"faults":[{"path":"/player/get_client_data","times":99,"body":"{\"success\":1,\"data\":{\"cr_i\":5}}"}]})");
  phone.Run([&] {
    ChooseLocal();
    Driver::Wait(1);
    // Played after the choice. That it arrives shows that sending has begun again.
    DataManager::Get().SetGem(30);
    Driver::Wait(8);
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 30);
  });
}

TEST(TwoDevices, TheChoiceIsNotMissedWhileTheMapAppears) {
  Play play;
  play.RunEngine([] { DataManager::Get().SetLevel(1, 3); });
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap(); }));
    Driver::Wait(1);
    // The callback tells when the map is there, while the loading screen in front of it takes a
    // little longer to go. The popup is asked for in just that gap.
    bool hasArrived = false;
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP, true, [&] { hasArrived = true; });
    ASSERT_TRUE(WaitFor([&] { return hasArrived; }));
    Driver::Wait(0.1);
    // Other popups go first, so that the one waited for is not held up behind them.
    PopupManager::Instance().CloseAllPopups();
    ASSERT_TRUE(LoadingController::Instance()) << "the scene behind it would never come";
    APIServerManager::Instance().ShowChoicePopupMultipleLogin({});
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData"); }, 3));
  });
}

TEST(TwoDevices, OnlyOneDevicePlaysAtATime) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    PlayElsewhere(server, 321);
    DataManager::Get().SetGem(5);
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }));
    // The other device's login has ended this one, until the player says here that he wants it
    // back.
    EXPECT_FALSE(IsLoggedIn());
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnYes");
    TapWhenThere("UIChooseData/serverData/btnChoose");
    Driver::Wait(8);
    EXPECT_EQ(DataManager::Get().GetGem(), 321);
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 321);
  });
}

TEST(TwoDevices, WhoHasChosenIsNotAskedAgainWhenTheCopyComesLate) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    PlayOnBoth(server);
    // The copy comes 14 seconds late, so at 6 seconds the choice is made but its game is not here
    // yet.
    server.Steer(R"({"faults":[{"path":"/player/get_client_data","late":14}]})");
    TapWhenThere("UIChooseData/serverData/btnChoose");
    Driver::Wait(6);
    EXPECT_TRUE(Driver::IsShown("UILoadIndicator")) << "what he plays now would be lost";
    // A new map would be the moment to ask. As the choice was already made, the copy is still
    // waited for and then taken.
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetGem() == 321; }));
    Arrive();
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
  });
}

// Whoever finds the game open on another day logs in anew, but not before the answer.
TEST(TwoDevices, TheChoiceIsTakenTheNextMorning) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    PlayOnBoth(server);
    Driver::Wait(20);
    // One day in milliseconds, with the question still open.
    Time::ShiftDeviceClock(86'400'000);
    Driver::Wait(1);
    Driver::Tap("UIChooseData/localData/btnChoose");
    Driver::Wait(10);
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
    // The 5 gems from here replace the other device's 321, so the new day's login has not swept
    // the choice away.
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 5);
  });
}

TEST(TwoDevices, WhatIsWonWhileTheOtherDevicesGameComesIsNotDroppedUnasked) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    PlayElsewhere(server, 200);
  });
  server.Steer(R"({"faults":[{"path":"/player/get_client_data","late":6}]})");
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && GameUtils::InSceneMap(); }));
    Driver::Wait(2);
    // The map can be played while the copy is still on its way. Level 10 is won in between, so
    // replacing the game without a word would lose it.
    DataManager::Get().SetLevel(1, 10);
    ChooseLocal();
    EXPECT_EQ(DataManager::Get().GetLevel(1), 10);
  });
}

TEST(TwoDevices, WhatAGuestWinsWhileTheAccountsGameDoesNotComeIsNotDroppedUnasked) {
  GameServer server;
  Phone first(server, 9), second(server, 3);
  first.Run(ArriveSignedIn);
  second.Run([&] {
    Arrive();
    // Both failures keep the account's level 9 away long enough for the guest to go from 3 to 4.
    server.Steer(R"({"faults":[{"path":"/player/get_client_data","times":2,"status":503}]})");
    SignIn();
    DataManager::Get().SetLevel(1, 4);
    ChooseLocal();
    EXPECT_EQ(DataManager::Get().GetLevel(1), 4);
  });
}

TEST(TwoDevices, TheChoiceIsAskedAnewWhenAnotherLoginBegins) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    int player = DataLoginUtils::SyncUserId();
    DataManager::Get().SetGem(700);
    for (int times = 0; times < 2; ++times) {
      PlayElsewhere(server, 200);
      // Any request tells the phone that another device has logged in, so a harmless log entry
      // brings the message at once.
      APIHandler::Instance().Send(APILog("look", {}), {});
      TapWhenThere("UIMsgBox/btnYes");
      // In the second round the first choice was left unanswered. The server's copy has changed
      // since, so a new question has to replace the old one.
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData/localData/btnChoose"); }));
      Driver::Wait(1);
    }
    Driver::Tap("UIChooseData/localData/btnChoose");
    Driver::Wait(1);
    // Signing out a second after the choice must still send the chosen game, or the account would
    // keep the 200 gems.
    SignOut();
    EXPECT_EQ(SavedGems(server, player), 700);
  });
}

// Its copy is the newer one, and what is sent before that is here would be mixed into it.
TEST(TwoDevices, WhoSignsOutBeforeTheOtherDevicesGameIsHereLeavesItAsItIs) {
  GameServer server;
  Phone phone(server, 9);
  int player = 1;
  phone.Run([&] {
    ArriveSignedIn();
    ASSERT_EQ(DataLoginUtils::SyncUserId(), player);
    PlayElsewhere(server, 200);
    // Marks the category for sending in any case. Even so it must not go out while the newer copy
    // is still to be fetched.
    DataSyncUtils::AddCategoryForceSet("cr_i");
  });
  server.Steer(R"({"faults":[{"path":"/player/get_client_data","status":503}]})");
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && GameUtils::InSceneMap(); }));
    Driver::Wait(1);
    // The fetch has failed, so the phone still has its old game when it signs out. The server's
    // 200 gems must come through that untouched.
    SignOut();
    EXPECT_EQ(SavedGems(server, player), 200);
  });
}

// What follows it may be that the offer closes which was just bought.
TEST(TwoDevices, AGiftOutlastsTheQuestionWhichDevicePlays) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    PlayElsewhere(server, 200);
    bool isClaimed = false;
    // The gift opens first and the two questions come over it.
    Rewards::Show({{RewardType::Gem, 50}}, {.onClaim = [&] { isClaimed = true; }});
    DataManager::Get().SetGem(5);
    // Answered in the order in which they appear. The gift has to be there again after the game
    // was loaded anew, with its callback still waiting.
    for (const char* answer : {"UIMsgBox/btnYes", "UIChooseData/localData/btnChoose", "UIGiftBox/btnClaim"}) {
      Driver::Until(answer, 30);
      Driver::Wait(1);
      Driver::Tap(answer);
    }
    EXPECT_TRUE(WaitFor([&] { return isClaimed; }));
  });
}

// --- nobody is asked without need

TEST(TwoDevices, OneThatLiesOnItsMapLeavesTheGameToTheOther) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    WaitForQuietMap();
    // The token is kept, so that the other device can play on later without another login.
    std::string token = LogInElsewhere(server);
    // Gives the phone something to send though nobody touches it, which brings up the message.
    DataManager::Get().currency.SetHearts(4);  // one has come back
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox"); }));
    bool hasCome = false;
    MapController::Instance()->AddAutoPopup([&] { hasCome = true; }, AutoPopup::StarGift);
    Time::ShiftDeviceClock(86'400'000);
    Driver::Wait(20);
    EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << "who touches it in the morning goes on here";
    EXPECT_FALSE(hasCome) << "a gift would be won on both devices";
    // This still works with the first token, so the phone has not taken the game back during the
    // night.
    server.Post("/player/merge_client_data", R"({"cr_i":{"ch":{"pg":321}}})", token);
    int maps = 0;
    Scenes::onLoaded.Add([&] { ++maps; });
    Driver::Tap("UIMap/btnPlay2");
    Driver::Wait(8);
    // The tap on play fetches the other device's game and loads the map once. The level that was
    // tapped doesn't open, as it belonged to the game that went.
    EXPECT_EQ(maps, 1);
    EXPECT_FALSE(Driver::IsShown("UILevelGoal"));
    EXPECT_EQ(DataManager::Get().GetGem(), 321);
  });
}

TEST(TwoDevices, TheGiftOfTheDayWaitsForTheGameThatHolds) {
  GameServer server;
  Phone phone(server, 23);
  phone.Run([&] {
    ArriveSignedIn();
    WaitForQuietMap();
    PlayElsewhere(server, 200);
  });
  *phone.settings.startTime += 86'400'000;
  server.Steer(R"({"clock":86400,"faults":[{"path":"/auth/*","late":4}]})");
  phone.Run([] {
    bool hasOpened = false;
    // Looks for the gift at each poll and not just at the end, so one that opened and closed again
    // is caught as well.
    EXPECT_TRUE(WaitFor([&] {
      hasOpened |= Driver::IsShown("UIDailyBonus");
      return DataManager::Get().GetGem() == 200;
    }));
    EXPECT_FALSE(hasOpened);
  });
}

TEST(TwoDevices, WhatWaitedForAFreeMapIsNotGivenToTheGameThatGoes) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    WaitForQuietMap();
    Driver::Wait(4);
    PlayElsewhere(server, 200);
    APIHandler::Instance().Send(APILog("look", {}), {});
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }));
    // Waits for the map to be free, which it is for a moment after Yes, while the login takes 3
    // seconds. Coins given then would go to a game about to be replaced, and would make it look
    // played on.
    Foreground::WhenFree([] { DataManager::Get().SetCoin(1, 50); });
    server.Steer(R"({"faults":[{"path":"/auth/*","late":3}]})");
    TapWhenThere("UIMsgBox/btnYes");
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetGem() == 200; }, 15));
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
  });
}

// Nor for a win of which only the server's answer was missed.
TEST(TwoDevices, ANewRestaurantIsNoReasonToAsk) {
  GameServer server;
  Phone first(server, 9), second(server, 3);
  first.Run(ArriveSignedIn);
  // Checks at each start that nobody is asked, then opens a restaurant and wins its first level.
  auto winRestaurant = [](int restaurant) {
    Arrive();
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
    DataManager::Get().GetDataMap(restaurant).SetUnLock(1);
    DataManager::Get().SetLevel(restaurant, 1);
  };
  second.Run([&] {
    Arrive();
    SignIn();
    winRestaurant(3);
    Driver::Wait(4);
  });
  first.Run([&] {
    winRestaurant(4);
    // The server's answer is 9 seconds late and the game is killed after 4, so this phone cannot
    // know whether restaurant 4 was saved.
    server.Steer(R"({"faults":[{"path":"/player/*","late":9}]})");
    Driver::Wait(4);
    Play::Kill();
  });
  second.Run([&] {
    winRestaurant(5);
    Driver::Wait(4);
  });
  first.Run([&] {
    winRestaurant(6);
    // The win from the second phone is here, next to the new one in restaurant 6. Both sides had
    // something new, and they fit together without a choice.
    EXPECT_EQ(DataManager::Get().GetLevel(5), 1);
  });
}

TEST(TwoDevices, OneThatWasOnlyLookedAtIsNoReasonToAsk) {
  GameServer server;
  Phone first(server, 9), second(server, 3);
  first.Run([&] {
    ArriveSignedIn();
    // Level 12 is won offline, so the server stays at 9 until this phone is started again.
    Device::isOnline = false;
    DataManager::Get().SetLevel(1, 12);
    Driver::Wait(1);
  });
  second.Run([&] {
    Arrive();
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 9; }));
    // The second phone loads the game and starts once more but wins nothing. These logins alone
    // must not count as having played.
    Arrive();
  });
  first.Run([&] {
    Arrive();
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
    EXPECT_EQ(server.SavedGame(DataLoginUtils::SyncUserId()).Find("cr_i")->Find("lv1")->AsInt(), 12);
  });
}

TEST(TwoDevices, WhatIsBoughtWhileTheOtherOnePlaysGoesToTheAccount) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    int player = DataLoginUtils::SyncUserId();
    PlayElsewhere(server, 200);
    // The store is set to let the purchase through, though the login has already passed to the
    // other device.
    Device::Steer("store", "ok");
    Purchase({.productId = "gems_100", .price = 0.99f, .rewards = {{RewardType::Gem, 50}}}, {});
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnNo"); }));
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnNo");
    // No turns the phone over to another player, so the account is asked for by the id noted
    // before.
    ASSERT_TRUE(WaitFor([=] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != player; }));
    // The other device's 200 gems and the 50 bought: the purchase is added to the account's game,
    // and this phone's own gems don't replace it.
    EXPECT_EQ(SavedGems(server, player), 250);
  });
}

TEST(TwoDevices, AGuestReadsWhereHisPurchasesStay) {
  GameServer server;
  Phone first(server, 20), second(server, 9);
  first.Run(ArriveSignedIn);
  second.Run([&] {
    Arrive();
    // One earlier purchase is what sets this guest apart, as it stays with the game he leaves for
    // the account's.
    DataManager::Get().currency.SetTotalBuyIAP(1);
    Device::Steer("social", "ok");
    Device::Info().name = "Ann";
    // Called directly, since a message comes between the login and its end and has to be answered
    // first.
    APIServerManager::Instance().LoginFaceBook();
    TapWhenThere("UIMsgBox/btnYes");
    EXPECT_TRUE(WaitFor(IsSocial));
  });
}
