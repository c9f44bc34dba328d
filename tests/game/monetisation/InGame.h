#pragma once

#include <gtest/gtest.h>

#include "game/Game.h"
#include "tests/game/Player.h"
#include "tests/game/SecondRestaurant.h"

// A test that plays on the map, with nothing open there.
class InGame : public testing::Test {
 protected:
  void SetUp() override {
    play.RunEngine([] {
      DataManager::Get().GetDataMap(1).SetLevel(3);
      OpenSecondRestaurant();
    });
    Game::Open(play.settings);
    WaitForQuietMap();
  }
  void TearDown() override { App::Close(); }

  Play play;
};
