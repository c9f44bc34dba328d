#pragma once

#include "engine/object/Singleton.h"
#include "game/gameplay/GamePreviousState.h"
#include "game/gameplay/LevelData.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/gameplay/LevelModeType.h"
#include "game/gameplay/UsingBoostData.h"

namespace GamePlay {

// Which level is played and how it goes. The static values are there without a level scene, and outlive it;
// the one instance exists only while a level scene does.
class GamePlayManager : public SingletonOnce<GamePlayManager> {
 public:
  static inline int currentRes = 1, currentRegion = 1, currentLevel = 1;
  static inline LevelModeType currentMode = LevelModeType::Normal;
  static inline LevelDataCount dataCount;
  static inline UsingBoostData boostData;
  static inline bool hasGameResult = false, finishCountTime = false;
  static inline GamePreviousState previousState = GamePreviousState::None;
  static inline int countTimeNSC = 0;
  static inline int countGameLose = 0, countGameLoseShowFailurePack = 0;  // since the last win
  static inline bool isPreventTouch = false, isPuddingActive = false, showAnimPudding = false;

  static bool IsEndless() { return currentMode == LevelModeType::Endless; }
  static bool HasGameResult() { return hasGameResult; }
  static void FinishCountTime() { finishCountTime = true; }
  static void ResetFinishCountTime() { finishCountTime = false; }
  static bool IsFinishCountTime() { return finishCountTime; }
  static void ResetPreviousState() { previousState = GamePreviousState::None; }
  static int GetNumTimeLose() { return countGameLose; }
  static int GetNumGameLoseToShowFailurePack() { return countGameLoseShowFailurePack; }
  static void ResetGameLoseArrow() { countGameLose = 0; }
  static void ResetGameLoseShowFailurePack() { countGameLoseShowFailurePack = 0; }
  static void SetActivePudding() { isPuddingActive = true; }
  static void ResetActivePudding() { isPuddingActive = false; }

  LevelData currentLevelData;
  bool inGame = false, isPaused = false;
  int countCusCreat = 0, cusMiss = 0;

  bool IsPause() const { return isPaused; }
  bool IsInGame() const { return inGame; }
  int GetCusMiss() const { return cusMiss; }
  void OnCusMiss() { ++cusMiss; }

  // Takes the restaurant's level and its cached data away, so that the next load reads the current restaurant
  // afresh.
  void CleanEveryThing();
};

}  // namespace GamePlay
