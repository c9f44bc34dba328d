/*
 * Runs the game on a simulated phone against a test server and checks that progress is not lost,
 * mixed up between players or paid for twice when logins, pushes and sign-outs go wrong. Typically
 * the phone arrives, the server is steered into faults by path, gems or levels change, and after a
 * wait the server's saved game is compared. The waits follow the game's timing: a change goes out
 * after about three seconds, and failed tries are repeated at growing intervals. The last two
 * tests need no server and look at how saved data is read and written.
 */
#include "tests/game/server/Account.h"

#include <filesystem>
#include <optional>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/sound/Sound.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/DataChapter.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataFailurePack.h"
#include "game/data/DataSyncUtils.h"
#include "game/server/account/UIRecommendLogin.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "game/server/settings/APIProfile.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"

namespace fs = std::filesystem;

// A change normally goes out as a merge of the changed values alone. After failed tries the whole
// category follows by set_client_data, and then merges resume.
TEST(Account, ChangesReachTheServer) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    int player = DataLoginUtils::SyncUserId();
    EXPECT_EQ(server.SavedGame(player).Find("cr_i")->Find("lv1")->AsInt(), 3);
    // Expects exactly one push on that path within the time and gives its body; otherwise the
    // count comes back as text, so that the failed comparison shows it.
    auto pushed = [&](const char* path, double within) {
      Driver::Wait(within);
      std::vector<Json> bodies = server.TakeBodies(path);
      if (bodies.size() != 1) return std::to_string(bodies.size()) + " pushes";
      // Besides, each counts the pushes, and what was won.
      if (Json* changes = bodies[0].Find("cr_i")->Find("ch"))
        std::erase_if(changes->Members(),
                      [](const auto& one) { return one.first == "push" || one.first.starts_with("won"); });
      return bodies[0].Write();
    };
    server.TakeBodies("");
    DataManager::Get().SetGem(77);
    EXPECT_EQ(pushed("/player/merge_client_data", 3.1), R"({"cr_i":{"ch":{"pg":77}}})");

    // Whole categories after a while without a connection; then as before.
    Device::isOnline = false;
    DataManager::Get().SetGem(78);
    DataManager::Get().SetCoin(1, 500);
    Driver::Wait(20);
    Device::isOnline = true;
    EXPECT_EQ(SavedGems(server, player), 77);
    // lv1 was not touched here, so finding it proves that the category came whole. The wait is
    // longer because the tries grow apart after failures.
    Json whole = Json::Parse(pushed("/player/set_client_data", 14.1));
    ASSERT_TRUE(whole.Find("cr_i"));
    EXPECT_EQ(whole.Find("cr_i")->Find("lv1")->AsInt(), 3);
    EXPECT_EQ(server.SavedGame(player).Find("cr_i")->Find("c1")->AsInt(), 500);
    EXPECT_EQ(SavedGems(server, player), 78);
    DataManager::Get().SetGem(79);
    EXPECT_EQ(pushed("/player/merge_client_data", 3.1), R"({"cr_i":{"ch":{"pg":79}}})");

    // The same when the server is at fault, in each of the ways in which it can be.
    int gems = 80;
    for (const char* fault : {R"("status":500)", R"("cut":0)", R"("cut":20)", R"("body":"not JSON")",
                              R"("body":"{\"success\":0}")"}) {
      SCOPED_TRACE(fault);
      server.Steer(std::string(R"({"faults":[{"path":"/player/merge_client_data",)") + fault + "}]}");
      DataManager::Get().SetGem(++gems);
      // 3.1 seconds bring the push that meets the fault, 5.4 more the try that makes up for it.
      Driver::Wait(3.1 + 5.4);
      EXPECT_EQ(SavedGems(server, player), gems);
      server.TakeBodies("");
      DataManager::Get().SetGem(++gems);
      EXPECT_EQ(pushed("/player/merge_client_data", 3.1),
                R"({"cr_i":{"ch":{"pg":)" + std::to_string(gems) + "}}}");
    }
  });
}

// Who goes on at another device has it there.
TEST(Account, WhatWasWonLastIsSentWhenThePlayerLeaves) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    int player = DataLoginUtils::SyncUserId();
    DataManager::Get().SetGem(5);
    ASSERT_TRUE(WaitFor([&] { return SavedGems(server, player) == 5; }));
    Driver::Wait(0.5);
    DataManager::Get().SetGem(6);
    // A pause sends at once: the half second allowed here is far less than the three that a change
    // otherwise waits.
    App::onPause(true);
    Driver::Wait(0.5);
    EXPECT_EQ(SavedGems(server, player), 6);
  });
}

TEST(Account, AnOlderValueNeverComesLast) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    // The push of 5 is held up while 6 is set. Were the next one sent alongside it, 5 could be
    // written last and stay.
    server.Steer(R"({"faults":[{"path":"/player/merge_client_data","delay":1}]})");
    DataManager::Get().SetGem(5);
    Driver::Wait(3.1);
    DataManager::Get().SetGem(6);
    Driver::Wait(12);
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 6);
  });
}

// The chat's connection comes back, for one, and the game looks whether the server still has all.
TEST(Account, AQuestionDuringAPushIsNoReasonToSendAll) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    Driver::Wait(4);
    server.Steer(R"({"faults":[{"path":"/player/merge_client_data","delay":1}]})");
    DataManager::Get().SetGem(5);
    APIServerManager::Instance().DoSyncData();
    // At this moment the push of 5 is still under way, so the phone and the server differ. Taking
    // that for a loss would send everything by set_client_data_force.
    APIServerManager::Instance().CheckCopy();
    server.TakeBodies("");
    Driver::Wait(8);
    EXPECT_EQ(server.TakeBodies("/player/set_client_data_force").size(), 0u);
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 5);
  });
}

// Of two requests, one may be lost, with the price or with what it paid for.
TEST(Account, WhatBelongsToOneMomentArrivesTogether) {
  // Gems lie in cr_i, marked for sending whole, and bought in common_i, which would go as a merge.
  // Whichever of the two paths fails, the server must have both or neither.
  for (const char* lost : {"/player/set_client_data", "/player/merge_client_data"}) {
    SCOPED_TRACE(lost);
    GameServer server;
    Phone phone(server);
    phone.Run([&] {
      Arrive();
      server.Steer(std::string(R"({"faults":[{"path":")") + lost + R"(","status":503,"times":99}]})");
      DataSyncUtils::AddCategoryForceSet("cr_i");  // such as after a while without a connection
      DataManager::Get().SetGem(77);
      DataManager::Get().common.SetInt("bought", 77);
      Driver::Wait(4);
      int player = DataLoginUtils::SyncUserId();
      const Json* bought = server.SavedGame(player).Find("common_i")->Find("bought");
      EXPECT_EQ(SavedGems(server, player) == 77, bought != nullptr);
    });
  }
}

// And what it could not keep comes again.
TEST(Account, AServerWithAFullDiskSaysNoUntilThereIsRoomAgain) {
  Play host;
  // Optional, so that the server can be stopped and started again on the same folder, which shows
  // that 390 was written to disk and not just held in memory.
  std::optional<GameServer> server(host.settings.data);
  Phone phone(*server);
  phone.Run([&] {
    Arrive();
    server->FillDisk(true);
    DataManager::Get().SetGem(300);
    Driver::Wait(4);
    EXPECT_NE(SavedGems(*server, DataLoginUtils::SyncUserId()), 300);
    server->FillDisk(false);
    Driver::Wait(15);
    DataManager::Get().SetGem(390);
    Driver::Wait(4);
    EXPECT_FALSE(DataSyncUtils::IsNeedSync());
  });
  server.reset();
  server.emplace(host.settings.data);
  EXPECT_EQ(SavedGems(*server, 1), 390);
}

TEST(Account, APushThatWasHeldUpUndoesNothing) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    int player = DataLoginUtils::SyncUserId();
    server.TakeBodies("");
    DataManager::Get().SetGem(20);
    Driver::Wait(3.1);
    // A copy of the push with 20, sent again below after 5 has arrived. The server tells by its
    // push count that it is old, and refuses it.
    std::string heldUp = server.TakeBodies("/player/merge_client_data").at(0).Write();
    DataManager::Get().SetGem(5);
    Driver::Wait(4);
    EXPECT_THROW(server.Post("/player/merge_client_data", heldUp, DataLoginUtils::SyncToken()),
                 std::runtime_error);
    EXPECT_EQ(SavedGems(server, player), 5);
    // Whoever has lost count goes on from the server's.
    DataManager::Get().currency.SetPushCount(-50);
    DataManager::Get().SetGem(6);
    Driver::Wait(10);
    EXPECT_EQ(SavedGems(server, player), 6);
  });
}

TEST(Account, LoginsWithoutReplyComeAgainAndAgain) {
  GameServer server;
  Phone phone(server);
  // Six failures cover the first login and the five repeats in the loop; the seventh, after
  // another 14 seconds, gets through.
  server.Steer(R"({"faults":[{"path":"/auth/*","status":503,"times":6}]})");
  phone.Run([&] {
    auto logins = [&] { return server.TakeBodies("/auth/user_login_by_device_id").size(); };
    ASSERT_TRUE(WaitFor([&] { return logins() == 1; }));
    Driver::Wait(0.1);
    // Each round looks just before and just after the expected moment: no login when the pause has
    // passed, one 0.2 seconds later. The pauses grow to 14 and stay there.
    for (double pause : {5, 7, 10, 14, 14}) {
      Driver::Wait(pause);
      EXPECT_EQ(logins(), 0) << pause;
      Driver::Wait(0.2);
      EXPECT_EQ(logins(), 1) << pause;
    }
    EXPECT_FALSE(IsLoggedIn());
    Driver::Wait(14.5);
    EXPECT_TRUE(IsLoggedIn());
  });
}

TEST(Account, ALostLoginComesBackByItself) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    std::string token = DataLoginUtils::SyncToken();
    // The fault is used up by one request, whose error code 4 says that the login is no longer
    // valid. The game has to log in anew, as the changed token shows, and send the 31 again.
    server.Steer(R"({"faults":[{"path":"/player/*","body":"{\"success\":0,\"error_code\":4}"}]})");
    DataManager::Get().SetGem(31);
    Driver::Wait(8);
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_NE(DataLoginUtils::SyncToken(), token);
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 31);
  });
}

// A reply still counts after a new login of the same player, but not once his saved game was
// reloaded, his login expired or he left; then onFailed has to be called instead.
TEST(Account, AnAnswerIsForWhoeverAsked) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    struct Case {
      const char *meanwhile, *fault, *end;
      std::function<void()> change;
    };
    for (const Case& one : {
             Case{"nothing", R"("delay":0)", "heard", [] {}},
             {"a new login", R"("late":2)", "heard", [] { APIServerManager::Instance().DoLogin(); }},
             {"another saved game", R"("late":2)", "lost", &DataSyncUtils::ReloadGameData},
             {"the login has expired", R"("body":"{\"success\":0,\"error_code\":4}")", "lost", [] {}},
             {"he has left", R"("late":2)", "lost", [] { APIServerManager::Instance().DoLogOut(); }},
         }) {
      SCOPED_TRACE(one.meanwhile);
      server.Steer(R"({"faults":[{"path":"/player/log",)" + std::string(one.fault) + "}]}");
      // Both callbacks add to one text, so a request that is answered twice, or both heard and
      // lost, fails the comparison as well.
      std::string end;
      APIHandler::Instance().Send(APILog("buy", {}), [&](const APIResultBase&) { end += "heard"; },
                                  {.onFailed = [&](int64_t, const std::string&) { end += "lost"; }});
      Driver::Wait(0.2);
      one.change();
      Driver::Wait(6);
      EXPECT_EQ(end, one.end);
      EXPECT_TRUE(IsLoggedIn());
    }
  });
}

TEST(Account, SigningOutLeavesNothingBehind) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    int player = DataLoginUtils::SyncUserId();
    DataManager::Get().SetGem(640);  // not sent yet
    AudioConstant::SetMusicVolume(0);
    DataSyncUtils::AddCategoryForceSet("flp");
    // Signing out first sends what is outstanding; were the data cleared before that, the 640
    // would be gone.
    SignOut();
    EXPECT_EQ(SavedGems(server, player), 640);
    Arrive();
    int next = DataLoginUtils::SyncUserId();
    EXPECT_NE(next, player);
    EXPECT_EQ(DataManager::Get().GetLevel(1), 0);
    EXPECT_EQ(DataManager::Get().GetGem(), 0);
    EXPECT_EQ(DataLoginUtils::FaceBookId(), "");
    EXPECT_EQ(AudioConstant::GetMusicVolume(), 0) << "the device stays as quiet as it was";
    // The next player's push has to reach his own saved game and leave the 640 of the last one
    // alone.
    DataManager::Get().SetGem(3);
    Driver::Wait(4);
    EXPECT_EQ(SavedGems(server, next), 3);
    EXPECT_EQ(SavedGems(server, player), 640);

    // Back again, with all that was there.
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 9; }));
    EXPECT_EQ(DataManager::Get().GetGem(), 640);
  });
}

// On the phone on which the owner's account was made, too. By that no device gets into an account.
TEST(Account, TheGuestOfAPhoneFindsHisGameEachTimeItsOwnerHasLeft) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    auto signInAs = [](const char* name, int level) {
      SignIn(name);
      ASSERT_TRUE(WaitFor([=] { return DataManager::Get().GetLevel(1) == level; })) << name;
      Arrive();
    };
    auto player = [] { return DataLoginUtils::SyncUserId(); };
    ArriveSignedIn();
    int owner = player();
    SignOut();
    Arrive();
    int guest = player();
    EXPECT_NE(guest, owner);
    // Level 5 tells the guest's game from the owner's with 9 and from a fresh one with 0.
    DataManager::Get().SetLevel(1, 5);
    Driver::Wait(4);
    signInAs("Ann", 9);
    EXPECT_EQ(player(), owner);
    SignOut();
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 5; }));
    EXPECT_EQ(player(), guest);
    Arrive();
    // With an account of his own he takes it along, and leaves the phone to the next one.
    signInAs("Ben", 5);
    // This name has no account on the server yet, so it is joined to the guest's: player id and
    // level stay.
    EXPECT_EQ(player(), guest);
    SignOut();
    Arrive();
    EXPECT_NE(player(), guest);
    EXPECT_NE(player(), owner);
    EXPECT_EQ(DataManager::Get().GetLevel(1), 0);
  });
}

TEST(Account, WhatAGuestPlayedIsHisAgainAfterALoginToAnOlderAccount) {
  // The guest's 15 cannot be sent, either for want of a connection or because the server refuses.
  // The login then brings level 20 of the first phone's account; if 15 were dropped at that point,
  // signing out could bring back no more than the 9 from before.
  for (bool wasOffline : {true, false}) {
    SCOPED_TRACE(wasOffline);
    GameServer server;
    Phone first(server, 20), second(server, 9);
    first.Run(ArriveSignedIn);
    second.Run([&] {
      Arrive();
      Device::isOnline = !wasOffline;
      if (!wasOffline) server.Steer(R"({"faults":[{"path":"/player/*","status":503,"times":3}]})");
      DataManager::Get().SetLevel(1, 15);
      Driver::Wait(20);
      Device::isOnline = true;
      SignIn();
      ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 20; }));
      Arrive();
      APIServerManager::Instance().DoLogOut();
      EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 15; }));
    });
  }
}

// Though the server says who that is only when the map is there.
TEST(Account, WhoeverPlaysNextHasAPictureAndMusic) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    Driver::Wait(4);
    server.Steer(R"({"faults":[{"path":"/auth/*","late":1,"times":9}]})");
    APIServerManager::Instance().DoLogOut();
    // Id 0 marks the time after the old player has gone and before the late login reply names the
    // new one.
    ASSERT_TRUE(WaitFor([] { return DataLoginUtils::SyncUserId() == 0; }));
    DataLoginUtils::SetAvatarId(4);  // as if it had been drawn
    Arrive();
    EXPECT_EQ(DataLoginUtils::AvatarId(), 4);
    EXPECT_EQ(Sound::Playing(), std::vector<std::string>{"Bg_Map"});
    APIServerManager::Instance().DoLogin();
    Driver::Wait(2);
    EXPECT_EQ(DataLoginUtils::AvatarId(), 4) << "the server knows it, too";
  });
}

TEST(Account, WhoCannotSendWhatWasPlayedStaysSignedIn) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run(ArriveSignedIn);
  // Set between the runs, so the second one starts with the social account remembered but its
  // first logins failing. Signing out then has no way to send the 640.
  server.Steer(R"({"faults":[{"path":"/auth/*","status":503,"times":2}]})");
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap(); }));
    DataManager::Get().SetGem(640);
    APIServerManager::Instance().DoLogOut();
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }, 5));
    Arrive();
    EXPECT_TRUE(IsSocial());
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 640);
  });
}

TEST(Account, WhoWaitsLongToSignOutMayStay) {
  GameServer server;
  Phone phone(server, 9);
  phone.Run([&] {
    ArriveSignedIn();
    server.Steer(R"({"faults":[{"path":"/player/*","delay":8}]})");
    DataManager::Get().SetGem(640);
    APIServerManager::Instance().DoLogOut();
    // Yes calls the sign-out off. When the held-up push gets through after its 8 seconds, it must
    // not resume it.
    TapWhenThere("UIMsgBox/btnYes");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UILoadIndicator"));
    Driver::Wait(12);
    EXPECT_TRUE(IsSocial());
    EXPECT_EQ(SavedGems(server, DataLoginUtils::SyncUserId()), 640);
  });
}

TEST(Account, ASocialLoginThatFailsLeavesTheDevicesOwn) {
  GameServer server;
  Phone phone(server);
  // The device's own login is still held up when the social one is asked for and fails. That
  // failure must not leave the phone without a login.
  server.Steer(
      R"({"faults":[{"path":"/auth/user_login_by_device_id","delay":20},
                    {"path":"/auth/user_login_by_cloud_username","status":503}]})");
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap(); }));
    Device::Steer("social", "ok");
    APIServerManager::Instance().LoginFaceBook();
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }, 5)) << "the player asked for it";
    EXPECT_TRUE(WaitFor(IsLoggedIn, 10));
  });
}

TEST(Account, NobodyElseReadsTheToken) {
  GameServer server;
  Phone phone(server);
  server.Steer(
      R"({"faults":[{"path":"/auth/*","cut":150},{"path":"/auth/*","body":"{\"data\":{\"token\":\"secret"},
                             {"path":"/auth/*","body":"{\"success\":1,\"data\":{\"token\":{\"secret\":1}}}"}]})");
  phone.Run([&] {
    std::string log;
    Log::listener = [&](LogLevel, const std::string& line) { log += line + "\n"; };
    Arrive();
    std::string token = DataLoginUtils::SyncToken();
    // An empty token would be found in every text, so the search below means something only once
    // there is one.
    ASSERT_GT(token.size(), 20);
    for (const std::string& secret : {token, std::string("secret")}) {
      EXPECT_EQ(log.find(secret), log.npos);
      for (const auto& file : fs::recursive_directory_iterator(phone.settings.data)) {
        std::string text = file.is_regular_file() ? Files::Read(file.path().string()).value_or("") : "";
        // A file may hold the token, but then group and others must have no rights to it.
        if (text.find(secret) != text.npos) {
          EXPECT_EQ(file.status().permissions() & (fs::perms::group_all | fs::perms::others_all),
                    fs::perms::none)
              << file.path();
        }
      }
    }
  });
}

TEST(Account, TheFirstSocialLoginPaysOnceHoweverItEnds) {
  GameServer server;
  Phone phone(server);
  auto knowAnn = [] {
    Device::Steer("social", "ok");
    Device::Info().name = "Ann";
  };
  phone.Run([&] {
    Arrive();
    knowAnn();
    Popups::Open<UIRecommendLogin>();
    Driver::Wait(1);
    // The reply is cut off, so the server may have joined the account while the phone knows
    // nothing of it; the gift must still be due in the next run.
    server.Steer(R"({"faults":[{"path":"/auth/user_login_by_cloud_username","cut":0}]})");
    Driver::Tap("UIRecommendLogin/btnLogin");
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.5);
    Play::Kill();
  });
  phone.Run([&] {
    Arrive();
    EXPECT_EQ(DataManager::Get().GetGem(), 0);
    knowAnn();
    APIServerManager::Instance().LoginFaceBook();  // from any other screen
    ASSERT_TRUE(WaitFor(IsSocial));
    EXPECT_EQ(DataManager::Get().GetGem(), 50);
    Driver::Wait(0.1);
    Play::Kill();  // the server has yet to hear of it
  });
  phone.Run([&] {
    Arrive();
    EXPECT_TRUE(IsSocial());
    // 50 and not 0 or 100: the gift outlived the kill and was not paid again.
    EXPECT_EQ(DataManager::Get().GetGem(), 50);
  });
}

TEST(Account, PlayersLearnAboutEachOther) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    int player = DataLoginUtils::SyncUserId();
    server.Steer(R"({"testers":[")" + DataLoginUtils::GetDeviceID() + R"("]})");
    Json profiles;
    int isTester = 0, answers = 0;
    APIHandler& sender = APIHandler::Instance();
    sender.Send(APIUserChangeProfile("  Mai ", 3, ""), [&](const APIResultBase& reply) {
      answers += reply.IsSucessRequest();
      // Asked only in the reply to the change, so the new name is there. Player 999 does not exist
      // and is left out of the list, and the blanks around the name are gone.
      sender.Send(APIUserInfoGetList({player, 999}),
                  [&](const APIResultBase& list) { profiles = list.data; });
    });
    sender.Send(APITesterDevice(), [&](const APITesterDeviceResult& reply) { isTester = reply.t; });
    sender.Send(APILog("buy", {{"price", 1}}),
                [&](const APIResultBase& reply) { answers += reply.IsSucessRequest(); });
    Driver::Wait(1);
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(isTester, 1);
    std::string id = std::to_string(player);
    EXPECT_EQ(profiles.Write(),
              R"({")" + id + R"(":{"id":)" + id + R"(,"fullname":"Mai","avatar_id":3,"avatar_url":""}})");
  });
}

TEST(Account, TheServersCopyIsTakenWholeOrNotAtAll) {
  EngineTest engine;
  DataManager& data = DataManager::Get();
  data.SetGem(5);
  // Upgrades come as lists: too short ones are no upgrades, and of two the later counts.
  auto good = DataSyncUtils::ReadData(Json::Parse(
      R"({"cr_i":{"pg":9},"map1_upgr":{"1":[1,2,"2026/01/01 00:00:00",1],"2":[2,3,null],"3":[1,4,null,0,2],
          "4":{"id":4,"level":7}},"SyncToken":{"stolen":1}})"));
  // One level that is no number makes the whole copy void, the readable cr_i with it.
  std::string bad = R"({"cr_i":{"pg":9},"map1_upgr":{"1":[1,"many","",1]}})";
  EXPECT_TRUE(DataSyncUtils::ReadData(Json::Parse(bad)).empty());
  ASSERT_EQ(good.size(), 2);
  DataSyncUtils::SaveData(good);
  EXPECT_EQ(data.GetGem(), 9);
  // What a copy lacks is kept by its own player alone.
  data.common.SetInt("rate", 1);
  data.evtPopup.SetInt("buy_1_1", 1);
  DataSyncUtils::SaveData(good);
  EXPECT_EQ(data.common.GetInt("rate"), 1);
  // With true, what the copy lacks is cleared: rate and buy_1_1 go back to 0, where the call
  // before had kept them.
  DataSyncUtils::SaveData(good, true);
  EXPECT_EQ(data.common.GetInt("rate"), 0);
  EXPECT_EQ(data.evtPopup.GetInt("buy_1_1"), 0);
  EXPECT_EQ(data.GetGem(), 9);
  // The upgrade saved under 1 is the later of two lists with id 1, so level 4 instead of 2; the
  // list for id 2 has three entries and is dropped.
  EXPECT_EQ(
      SettingsStore::GetString("map1_upgr"),
      R"({"1":{"id":1,"level":4,"time_dv":"","claim_dv":0,"w_ad":2},"4":{"id":4,"level":7,"time_dv":"","claim_dv":0,"w_ad":0}})");
}

TEST(Account, WhatIsSentWholeIsReallyThere) {
  EngineTest engine;
  DataManager& data = DataManager::Get();
  data.failurePack.SaveModel({3, "2026/01/01 00:00:00", 1});
  SettingsStore::SetString("chapter", R"({"7":{"cs":4,"icl":0}})");
  // Changes icl alone; the stored cs of 4 has to survive, and the result must show data set
  // through the objects as well as data written straight to the store.
  data.chapter.SetClaimQuest(7, 1);
  SettingsStore::SetString("evt_popup_i", R"({"5":1})");
  EXPECT_EQ(
      DataSyncUtils::GetPlayerDataForce({"flp", "chapter", "evt_popup_i", "nothing"}).Write(),
      R"({"flp":{"3":{"id":3,"time":"2026/01/01 00:00:00","mapId":1}},"chapter":{"7":{"cs":4,"icl":1}},)"
      R"("evt_popup_i":{"5":1},"nothing":{}})");
}
