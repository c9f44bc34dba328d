// The page's measurements have the robot's hands in them.
#include <cstdio>
#include <cstring>
#include <memory>
#include <utility>

#include "engine/app/Driver.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/time/Calm.h"
#include "engine/time/Tween.h"
#include "game/data/DataManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tools/robot/hands/Lessons.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/Player.h"
#include "tools/robot/hands/Robot.h"
#include "tools/robot/hands/Visit.h"

static std::unique_ptr<Robot> robot;  // of the level that is played

extern "C" {
// Lets so much time go by at once and then taps what leads on; answers how many levels are won.
__attribute__((used)) int RobotPlay(double seconds) {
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

// "map", "download 3" for a restaurant, "level 1 12", "close" for all popups, or the path of one that is to
// open; nothing for a mere answer, which is whether one is open. "has 3" answers whether that restaurant is
// here.
// What has failed answers -1.
__attribute__((used)) int RobotVisit(const char* place) {
  robot = nullptr;
  if (static bool isPrepared = false; !std::exchange(isPrepared, true)) {
    // Neither an advert nor the question about them may cover what is measured.
    Device::Steer("advert", "none");
    Device::Steer("consent", "ok");
    // This machine is so much faster than the phone that is meant.
    constexpr double kFaster = 8;
    newPerFrame /= kFaster;
    longStep /= kFaster;
  }
  try {
    int restaurant = 0, level = 0;
    if (!std::strcmp(place, "map"))
      Visit::Map();
    else if (std::sscanf(place, "level %d %d", &restaurant, &level) == 2)
      LevelRun::Start(restaurant, level);
    else if (std::sscanf(place, "download %d", &restaurant) == 1)
      BundleGamePlayManager::StartDownloadHotel(restaurant);
    else if (std::sscanf(place, "has %d", &restaurant) == 1)
      return GamePlay::APIManager::IsRestReadLocal(restaurant) ||
             GamePlay::APIManager::CheckHotelIsDownloaded(restaurant);
    else if (!std::strcmp(place, "close"))
      PopupManager::Instance().CloseAllPopups();
    else if (*place)  // by the next frame, as after a tap
      Tween::Delay(&PopupManager::Instance(), 0, [path = std::string(place)] { Visit::Popup(path); });
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return -1;
  }
  return !PopupManager::Instance().IsNoActivePopup() ||
         !PopupManager::Instance().poolLoadingIndicator.empty();
}
}
