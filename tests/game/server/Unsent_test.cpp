// Something was played without a connection, and another device goes on with the account.
#include "engine/time/Time.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataFashion.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataOcean.h"
#include "game/data/DataUpgrade.h"
#include "game/events/EndedGifts.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "tests/game/server/Account.h"

// Each case wins something on this phone, then lets another device save its own game, and the next
// run arrives to find both. Where the win counts, the player is asked and keeps the local game;
// otherwise the other device's game takes over.
TEST(Unsent, WhateverWasWonIsNotReplacedWithoutAQuestion) {
  GameServer server;
  Phone phone(server, 9);
  constexpr int kPan = 101;
  // The pan is at level 2 before the phone first arrives, so the delivery case below adds nothing
  // but claim_dv.
  phone.RunEngine([] { DataManager::Get().GetDataUpgrade(2).SaveModel({.id = kPan, .level = 2}); });
  phone.Run(ArriveSignedIn);
  struct Case {
    const char* won;
    std::function<void(DataManager&)> win;
    bool isAsked = true;
  };
  const Case cases[] = {
      {"nothing", [](DataManager&) {}, false},
      {"a delivery that has come",
       [](DataManager& data) { data.GetDataUpgrade(2).SaveModel({.id = kPan, .level = 2, .claim_dv = 1}); },
       false},
      {"a level of the tulip event", [](DataManager& data) { data.tulip.SetInt("level", 1); }},
      {"a pearl", [](DataManager& data) { data.ocean.SetPearlNum(0, 1); }},
      {"an outfit", [](DataManager& data) { data.fashion.SetOwnWaiter(9); }},
      {"a piece of decoration",
       [](DataManager& data) {
         data.GetDataDeco(2).SaveModel({3, 1});
       }},
      {"a gift that waits",
       [](DataManager&) {
         EndedGifts::Keep("notice", {{RewardType::Gem, 5}});
       }},
  };
  int gems = 100;
  for (const Case& one : cases) {
    SCOPED_TRACE(one.won);
    // Another amount for each case, from 110 up to 170, so gems left from an earlier one can't
    // pass for this one's.
    gems += 10;
    phone.RunEngine([&] {
      one.win(DataManager::Get());
      PlayElsewhere(server, gems);
    });
    phone.Run([&] {
      if (one.isAsked) ChooseLocal();
      Arrive();
      EXPECT_FALSE(Driver::IsShown("UIChooseData"));
      // Having the other device's gems must go with not being asked; after ChooseLocal the count
      // has to differ.
      EXPECT_EQ(DataManager::Get().GetGem() == gems, !one.isAsked);
    });
  }
}

// Though much is new on the map two days later.
TEST(Unsent, WhoHasOnlyLookedAtTheMapIsNotAsked) {
  for (const char* event : {"world_tour", "ocean"}) {
    SCOPED_TRACE(event);
    DuringEvent game(event);
    game.Run(ArriveSignedIn);
    game.phone.Run([&] {
      Device::isOnline = false;
      constexpr int64_t kTwoDays = 2 * 86'400'000;
      // Both clocks move by the same 172,800,000 ms, so two days pass for trusted and device time
      // alike.
      Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap(); }));
      Driver::Wait(20);
    });
    game.phone.RunEngine([&] { PlayElsewhere(game.server, 200); });
    game.phone.Run([] {
      Arrive();
      EXPECT_FALSE(Driver::IsShown("UIChooseData"));
      EXPECT_EQ(DataManager::Get().GetGem(), 200);
    });
  }
}

TEST(Unsent, AnEventThatBeginsBeforeTheOtherDevicesGameIsHereIsNoReasonToAsk) {
  DuringEvent game("world_tour");
  game.Run([&] {
    ArriveSignedIn();
    PlayElsewhere(game.server, 200);
  });
  game.Hold(R"({"hours": 48})");
  // Holds back the other device's game, so that the event can begin on this phone first.
  game.server.Steer(R"({"faults":[{"path":"/player/get_client_data","late":3}]})");
  game.phone.Run([] {
    Arrive();
    EXPECT_FALSE(Driver::IsShown("UIChooseData"));
    EXPECT_EQ(DataManager::Get().GetGem(), 200);
  });
}

// With the empty choice nothing was changed here, so the log-out has to go through without
// choosing a game. The other two set level 15 first and then keep one side or the other.
TEST(Unsent, WhoLogsOutWhileAnotherDevicePlaysSaysFirstWhatToKeep) {
  for (const char* choice : {"", "UIChooseData/localData/btnChoose", "UIChooseData/serverData/btnChoose"}) {
    SCOPED_TRACE(choice);
    GameServer server;
    Phone phone(server, 9);
    phone.Run([&] {
      ArriveSignedIn();
      int player = DataLoginUtils::SyncUserId();
      PlayElsewhere(server, 200);
      if (*choice) DataManager::Get().SetLevel(1, 15);
      APIHandler::Instance().Send(APILog("look", {}), {});
      TapWhenThere("UIMsgBox/btnNo");
      if (*choice) TapWhenThere(choice);
      ASSERT_TRUE(WaitFor([=] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != player; }));
      bool isLocal = std::string(choice).find("local") != std::string::npos;
      // 15 was set here and 9 is what the phone began with; level and gems must come from the same
      // game.
      EXPECT_EQ(server.SavedGame(player).Find("cr_i")->Find("lv1")->AsInt(), isLocal ? 15 : 9);
      EXPECT_EQ(SavedGems(server, player) == 200, !isLocal);
    });
  }
}
