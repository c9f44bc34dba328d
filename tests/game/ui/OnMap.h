#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "engine/object/Scenes.h"
#include "game/data/DataManager.h"
#include "game/map/MapController.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/Play.h"
#include "tests/game/SecondRestaurant.h"

// Plays on the map of somebody who has won three levels and has 100 gems, with nothing open.
inline void OnMap(const std::function<void()>& test) {
  Play play;
  play.RunEngine([] {
    DataManager::Get().GetDataMap(1).SetLevel(3);
    OpenSecondRestaurant();
    DataManager::Get().SetGem(100);
  });
  play.Run([&] {
    for (int i = 0; i < 60 * 30 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    ASSERT_EQ(Scenes::Active(), "Map");
    Driver::Wait(1);
    MapController::Instance()->ClearAllAutoPopup();
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(1);
    test();
  });
}
