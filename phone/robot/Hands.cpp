// The page's test has the robot's hands in it: it plays on without waiting, or taps once between real frames.
#include <cstdio>
#include <memory>

#include "engine/app/Driver.h"
#include "game/gameplay/GamePlayManager.h"
#include "tests/play/Player.h"
#include "tests/play/Robot.h"

extern "C" {
__attribute__((used)) int RobotPlayTo(int level) {
  try {
    Player().PlayTo(1, level);
    return 1;
  } catch (const DriverError& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 0;
  }
}
__attribute__((used)) int RobotTap() {
  static std::unique_ptr<Robot> robot;
  static int learnt = -1;
  using GamePlay::GamePlayManager;
  if (!GamePlayManager::Instance() || !GamePlayManager::Instance()->inGame) return 0;
  if (std::exchange(learnt, GamePlayManager::currentLevel) != GamePlayManager::currentLevel)
    robot = std::make_unique<Robot>();
  return robot->Act();
}
}
