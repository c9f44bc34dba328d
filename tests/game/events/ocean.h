#pragma once

#include "game/data/DataMap.h"
#include "game/data/DataOcean.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/map/MapButton.h"
#include "tests/game/goals/QuietMap.h"
#include "tests/game/server/Account.h"

// A player who is far enough for the ocean event, while it runs at the server.
struct Reef {
  GameServer server;
  Phone phone{server, 40};

  Reef() {
    Hold(R"({"hours": 24, "shown": 30})");
    phone.RunEngine([] {
      DataManager::Get().GetDataMap(2).SetUnLock(1);
      DataManager::Get().SetLevel(2, 15);
    });
  }
  void Hold(const std::string& how) const { server.Steer(R"({"events": {"ocean": )" + how + "}}"); }
  // On the quiet map, after the introduction.
  void Run(const std::function<void()>& play) {
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      Saved().SetFirstTimeShow(1);
      MapButton::RefreshAll();
      play();
    });
  }
  static DataOcean& Saved() { return DataManager::Get().ocean; }
};
