/*
 * Brings a test into a running level without going through the popups that lead there. The
 * progress is saved first, the map has to come up, and then the level is loaded directly and
 * stepped until its first guest exists. InLevel does the same for restaurant 2, where most rules
 * of a level are tested.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "engine/data/Random.h"
#include "engine/object/Scenes.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/Play.h"
#include "tests/game/SecondRestaurant.h"
#include "tools/robot/hands/Lessons.h"

// Plays inside a running level, by somebody with 100 gems and two instant cooks.
inline void InLevelOf(int restaurant, int level,
                      const std::function<void(GamePlay::GamePlayManager& level)>& test) {
  Play play;
  play.RunEngine([=] {
    // One level less is passed, so that the wanted one is the next to play.
    DataManager::Get().GetDataMap(1).SetLevel(level - 1);
    if (restaurant > 1) OpenSecondRestaurant(level - 1);
    DataManager::Get().SetGem(100);
    CurrencyManager::SetBooster(BoostType::InstantCook, 2);
  });
  play.Run([&] {
    for (int i = 0; i < 60 * 30 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    Driver::Wait(1);
    Lessons::Skip();
    PopupManager::Instance().CloseAllPopups();
    GamePlay::GamePlayManager::GoTo(restaurant);
    // Resources and level data have to be there before the level itself is loaded.
    GamePlay::ResourceManager::Instance().LoadGamePlayResource();
    GamePlayDataManager::Instance().ParseLevelData();
    GamePlay::TutorialController::isOff = true;
    Random::Seed(1);  // the same guests come, whatever was drawn by lot before
    GamePlay::APIManager::LoadToGameplay(level);
    // The manager may not exist yet while the scene loads, so the pointer is checked first.
    auto isRunning = [] {
      auto* running = GamePlay::GamePlayManager::Instance();
      return running && running->IsInGame() && running->countCusCreat > 0;
    };
    for (int i = 0; i < 60 * 30 && !isRunning(); ++i) App::Step(Driver::kFrame);
    // Ends the run before the test would get a null level.
    ASSERT_TRUE(isRunning());
    test(*GamePlay::GamePlayManager::Instance());
  });
}

inline void InLevel(int level, const std::function<void(GamePlay::GamePlayManager& level)>& test) {
  InLevelOf(2, level, test);
}
