#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "engine/device/Device.h"
#include "engine/object/Scenes.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/server/account/APIServerManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/Play.h"
#include "tests/game/SecondRestaurant.h"
#include "tests/tools/GameServer.h"
#include "tools/robot/hands/Lessons.h"

// How tests take a player to where they begin: on the map, logged in at a game server, or during an event.

template <class Condition>
bool WaitFor(const Condition& condition, double atMost = 30) {
  for (double waited = 0; waited < atMost; waited += Driver::kFrame) {
    if (condition()) return true;
    App::Step(Driver::kFrame);
  }
  return condition();
}

// Into the next level and out of it: players come to the map from one, and it leaves much behind.
void ComeFromLevel();

// Comes to the map, and takes away all that it shows by itself.
inline void WaitForQuietMap() {
  Device::Steer("advert", "none");
  Driver::Until("UIMap/btnPlay2", 30);
  ComeFromLevel();
  MapController::Instance()->ClearAllAutoPopup();
  Lessons::Skip();
  Driver::Wait(2.5);
  PopupManager::Instance().CloseAllPopups();
  UIMap::Instance()->ForceShowUIMap();
  Driver::Wait(0.5);
}

// Plays on the map of somebody who has won three levels and has 100 gems, with nothing open.
inline void OnMap(const std::function<void()>& test) {
  Play play;
  play.RunEngine([] {
    DataManager::Get().GetDataMap(1).SetLevel(3);
    OpenSecondRestaurant();
    DataManager::Get().SetGem(100);
  });
  play.Run([&] {
    ASSERT_TRUE(WaitFor([] { return Scenes::Active() == "Map"; }));
    Driver::Wait(1);
    ComeFromLevel();
    Driver::Wait(1);
    MapController::Instance()->ClearAllAutoPopup();
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(1);
    test();
  });
}

// A device on which somebody has won three levels, so that the game opens on the map.
struct Phone : Play {
  explicit Phone(const GameServer& server, int level = 3) {
    settings.server = server.url();
    RunEngine([&] {
      DataManager::Get().SetLevel(1, level);
      OpenSecondRestaurant();
    });
  }
};

inline bool IsLoggedIn() { return APIServerManager::Instance().IsLoggedIn(); }

// On the map, logged in, and with everything sent.
inline void Arrive() {
  ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && GameUtils::InSceneMap(); }));
  Driver::Wait(8);
}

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
