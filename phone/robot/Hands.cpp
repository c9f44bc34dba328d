// The page's test has the robot's hands in it.
#include <memory>

#include "engine/app/Driver.h"
#include "game/data/DataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/TutorialController.h"
#include "game/ui/PopupManager.h"
#include "tests/play/Lessons.h"
#include "tests/play/Player.h"
#include "tests/play/Robot.h"

// Lets so much time go by at once and then taps what leads on; answers how many levels are won.
extern "C" __attribute__((used)) int RobotPlay(double seconds) {
  static std::unique_ptr<Robot> robot;
  static Player player;
  using GamePlay::GamePlayManager;
  GamePlay::TutorialController::isOff = true;  // cooks without lessons
  if (seconds > 0) Driver::Wait(seconds);
  auto* level = GamePlayManager::Instance();
  bool isCooking = level && level->inGame && PopupManager::Instance().IsNoActivePopup();
  if (!isCooking) robot = nullptr;
  if (isCooking) {
    if (!robot) robot = std::make_unique<Robot>();
    robot->Act();
  } else if (!Lessons::Follow()) {
    player.TapOnwards();
  }
  return DataManager::Get().GetHotelLevel(1);
}
