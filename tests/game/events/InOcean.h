/*
 * Gives ocean tests a running event whose introduction counts as seen, with the map buttons
 * redrawn before the test's own steps begin.
 */
#pragma once

#include "game/data/DataOcean.h"
#include "game/map/MapButton.h"
#include "tests/game/Player.h"
#include "tests/game/SecondRestaurant.h"
#include "tests/game/server/Account.h"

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
