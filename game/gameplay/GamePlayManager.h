#pragma once

#include "engine/object/Listeners.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/Whereabouts.h"
#include "game/gameplay/GamePreviousState.h"
#include "game/gameplay/LevelData.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/gameplay/UsingBoostData.h"

namespace GamePlay {

// The level controller. Its static values say which level is played and how it goes; they are there without a
// level, and outlive it. The one instance survives scene changes: it sets a level up, lets customers come,
// counts, decides the result and makes ready for the next. A level has no per-frame update: all its time is
// delayed calls in real time.
class GamePlayManager : public SingletonOnce<GamePlayManager>, public Whereabouts {
 public:
  static inline LevelDataCount dataCount;
  static inline UsingBoostData boostData;
  static inline bool hasGameResult = false, finishCountTime = false;
  static inline GamePreviousState previousState = GamePreviousState::None;
  static inline int countTimeNSC = 0;  // second chances taken in this level
  static inline int countGameLose = 0, countGameLoseShowFailurePack = 0;  // since the last win
  static inline bool isPreventTouch = false, isPuddingActive = false, showAnimPudding = false;

  static inline Listeners<int> onScoreChange;
  static inline Listeners<> onGamePause, onUnPause, onGameFinish, onStartLevel, onResetLevel, onCusChange,
      onUsingPudding, onPuddingTimeOver;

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
  static bool IsReplayLevel();

  Ref<Node> rootGamePlay;  // above the restaurant's kitchen
  LevelData currentLevelData;
  Ref<Node> objGamePlay;  // the kitchen; kept, hidden, between levels of the same restaurant
  int countCusCreat = 0, cusMiss = 0;
  bool inGame = false, isPaused = false;
  Vec3 focusPos;  // what to point at when a second chance is offered

  bool IsPause() const { return isPaused; }
  bool IsInGame() const { return inGame; }
  int GetCusMiss() const { return cusMiss; }
  void OnCusMiss() { ++cusMiss; }
  void SetPosFocusTutNSC(Vec3 position) { focusPos = position; }

  // --- the way through a level
  void SetUpLevel();
  void LoadDataLevel();
  void StartLevel();
  void AllowActiveSceneDelay();
  void RefreshLevel();
  void ResetDataCache();
  // Takes the kitchen and all that was read for it away, so that the next level reads the current restaurant
  // afresh.
  void CleanEveryThing();

  // --- customers
  void SpawnCustomer();
  void InitCus();
  void InitCusDelay();
  // Somebody has been served or has given up: quick hands need not wait for the next one.
  void HandleOrderOver();
  void NextStageEndless();
  std::vector<std::string> GenerateFoodOrder();

  // --- counting
  void AddCoin(int coins);
  void AddSmile(int smiles);
  void AddDish();
  void AddFoodType(const std::string& foodName);
  void HandleCusChange();
  void HandleBurnItem();
  void HandleTrashItem();
  void HandleMissOrder();
  void HandleCusGoOut();

  // --- the result
  void CheckGameResult();
  void CallNeedSecondChance();
  void HandleGameWin();
  void HandleGameLose();
  bool IsGoalReached() const;

  void PauseGame(bool showPopup);
  void UnPause();
  // For HoldsLevel, which outlasts UnPause: what was asked meanwhile counts once nothing holds the level.
  void BeginHold();
  void EndHold();
  void UsingPudding() { onUsingPudding(); }
  void UsingPuddingTimeOver() { onPuddingTimeOver(); }
  void AddCusBySecondChance(int count, bool clearMissed);
  void AddTimeBySecondChance(int seconds);

  void OnCreate() override;
  void OnDestroy() override;

  FIELDS(GamePlayManager, rootGamePlay)

 private:
  Routine WaitToCreatCus();
  void OnGoalPopupHidden();
  void BeginPlay();
  void TakeLevel(const LevelData& level);
  void ShowTemplate();
  void FitScreen();
  void Forbidden(int isForbidden, const char* log, GamePreviousState reason);
  void Pause();
  void StandStill();
  void AskAgainLater();
  void KillSpawning();
  void OnBoostUnlimited(BoostUnlimitGPChangeEvent event);

  Tween tweenSpawnCus_, tweenDelayStartGame_, tweenAskAgain_;
  bool hasLevel_ = false;
  bool isPauseAsked_ = false;  // by somebody other than HoldsLevel
  bool waitsToBegin_ = false;  // until nothing holds it
};

}  // namespace GamePlay
