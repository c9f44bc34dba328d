#pragma once

#include "game/data/DataOcean.h"
#include "game/map/MapButton.h"
#include "tests/game/SecondRestaurant.h"
#include "tests/game/goals/QuietMap.h"
#include "tests/game/server/Account.h"

// A player who is far enough for every event, while one of them runs at the server.
struct DuringEvent {
  GameServer server;
  Phone phone{server, 40};
  std::string kind;

  explicit DuringEvent(std::string kind) : kind(std::move(kind)) {
    Hold(R"({"hours": 24, "shown": 30})");
    phone.RunEngine([] { OpenSecondRestaurant(24); });
  }
  void Hold(const std::string& how) const { server.Steer("{\"events\": {\"" + kind + "\": " + how + "}}"); }
  void Run(const std::function<void()>& play) {
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      play();
    });
  }
};

// After the introduction to the ocean event.
struct Reef : DuringEvent {
  Reef() : DuringEvent("ocean") {}
  void Run(const std::function<void()>& play) {
    DuringEvent::Run([&] {
      DataManager::Get().ocean.SetFirstTimeShow(1);
      MapButton::RefreshAll();
      play();
    });
  }
};
