#pragma once

#include <string>

#include "engine/object/Listeners.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"

enum class BubbleStatus;

namespace GamePlay {

enum class ActiveByTrigger;
class FocusData;
class TutGamePlayConfig;
class TutModel;

// Plays the lessons inside a level, which are written below it in the restaurant's template
// (TutorialSteps.h). A level's lesson runs once for each player; while it does, only its own targets answer,
// and it may hold the clock, the customers and their patience. One-step lessons explain a failure before help
// is offered.
class TutorialController : public SingletonOnce<TutorialController> {
 public:
  static inline bool isOff = false;  // no lessons at all: for robots and tests that play levels by themselves

  static inline bool hasTut = false, isSpecialTut = false;
  static inline bool pauseGame = false, pauseCreatCus = false, pauseTopBarTime = false, pauseCusTimer = false,
                     pauseTimeCombo = false;
  static inline Listeners<> onPauseTimeCus, onUnPauseTimeCus;

  int currentStep = 0, maxStep = 0;  // steps shown so far, and in all
  Ref<TutGamePlayConfig> currentTutConfig;
  Ref<TutModel> currentModel;

  TutorialController();
  ~TutorialController() override;
  void OnEnable() override;
  void OnDisable() override;

  void CheckTutorialByLevel();
  // Whoever sees something burn for the first time learns how to get rid of it.
  static void OnBurnt(Node& item);
  void OnSetUpLevelEvent();
  void OnStartGameEvent();
  void OnBubbleShowEvent();
  void OnDoubleClickEvent();
  void OnGameWinEvent();
  void CheckToNextStep();
  void FinishTutorial();
  static void OnChooseServer();

  // Whether a lesson gives an item another cooking time, or its customers a mood.
  static bool IsOverrideTimer(const std::string& configName, float& seconds);
  static bool IsOverrideStatusCus(BubbleStatus& mood);

  // Each explains what went wrong and then goes on; at once where nothing is written about it.
  static void ShowTutLevelBurn(Vec3 place, const Action<>& then) { ShowSpecial("tutBurn", then, &place); }
  static void ShowTutLevelTrash(Vec3 place, const Action<>& then) { ShowSpecial("tutTrash", then, &place); }
  static void ShowTutLevelCusLeave(Vec3 place, const Action<>& then) {
    ShowSpecial("tutCusLeave", then, &place);
  }
  static void ShowTutTimeGoal(const Action<>& then) { ShowSpecial("tutTimeGoal", then); }
  static void ShowTutCusGoal(const Action<>& then) { ShowSpecial("tutCusGoal", then); }
  static void ShowTutTimeFood(int loseType, const Action<>& then) {
    ShowSpecialFood("tutTimeFood", loseType, then);
  }
  static void ShowTutCusFood(int loseType, const Action<>& then) {
    ShowSpecialFood("tutCusFood", loseType, then);
  }

  // A lesson that was left with its level must not go on in the next, and is not done.
  static void Reset();

 private:
  static void ShowSpecial(const std::string& name, const Action<>& then, const Vec3* place = nullptr);
  static void ShowSpecialFood(const std::string& name, int loseType, const Action<>& then);
  static void ReleaseHolds() {
    pauseGame = pauseCreatCus = pauseTopBarTime = pauseCusTimer = pauseTimeCombo = false;
  }

  void Begin(TutGamePlayConfig& config, const std::string& savedKey);
  TutModel* NextStep() const;
  void ShowNextIf(ActiveByTrigger trigger);
  void SetUpStep(TutModel& model);
  void SetHolds(const TutModel& model);
  void SetUpCustomers(const TutModel& model);
  void SetUpFocus(const TutModel& model);
  void OnResize();
  Action<> TapOn(FocusData& focus, bool isLast);
  static void Act(const FocusData& focus);
  void HideAll();

  std::string savedKey_;  // of the lesson that is on
  Action<> actionFinishTut_;
  Tween delayNext_;
};

}  // namespace GamePlay
