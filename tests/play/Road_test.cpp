#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/TutorialController.h"
#include "game/ui/PopupManager.h"
#include "tests/Play.h"
#include "tests/play/Lessons.h"
#include "tests/play/LevelRun.h"

using GamePlay::GamePlayManager;

static bool IsCooking() {
  return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame &&
         PopupManager::Instance().IsNoActivePopup();
}

// Whatever leads on from where the player stands.
static void TapOnwards() {
  for (const char* button :
       {"btnClaim", "UIGameWin/btnGreat", "UISecondChance/btnClose", "UIGameLose/btnPlay", "UINavi/btnClose",
        "UIUpgrade/btnClose", "UILevelGoal/btnPlay", "btnClose", "UIMap/btnPlay2"}) {
    if (!Driver::IsShown(button)) continue;
    try {
      return Driver::Tap(button);
    } catch (const DriverError&) {  // not just now
    }
  }
}

// From the first launch on, with nothing prepared: cooks, follows every lesson, and otherwise taps whatever
// leads on.
TEST(Road, ANewPlayerIsLedThroughTheFirstLevels) {
  static constexpr int kLevels = 5;
  Play play;
  play.Run([] {
    GamePlay::TutorialController::isOff = true;  // the robot cooks without lessons
    double quiet = 0;
    for (double time = 0; time < 600 && DataManager::Get().GetHotelLevel(1) < kLevels; time += 0.1) {
      Driver::Wait(0.1);
      if (IsCooking()) {
        LevelRun::Play();
      } else if (Lessons::Follow()) {
        quiet = 0;
      } else if ((quiet += 0.1) > 1.5) {
        TapOnwards();
        quiet = 0;
      }
    }
    EXPECT_EQ(DataManager::Get().GetHotelLevel(1), kLevels) << Driver::Tree();
    for (const char* lesson : {"map_play", "star_gift", "first_upgrade", "delivery1", "delivery2"})
      EXPECT_EQ(DataManager::Get().tutorial.GetInt(lesson), 1) << lesson;
  });
}
