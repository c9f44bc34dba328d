#pragma once

#include <string>

#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/data/tables/TableTutorialMap.h"

enum class UIFocusType;

// Runs the lessons outside of levels, one at a time: lights up what to tap, lets a character say why, and
// does in the player's place what the tap would have done. A finished one is remembered by its save key.
class TutorialMapManager : public SingletonPersistent<TutorialMapManager> {
 public:
  // Whether one of that place is due at the level (-1: the one reached); it is then the current one.
  bool IsTutorialTrigger(TUTORIAL_LOCATION location, int level, int restId);
  void StartTutorial(Action<> onFinish = {});
  void InitTutorialData(const TutorialData& data) { tutorialMapData_ = &data; }
  // The one saved under that key, unless it is done.
  const TutorialData* HasTutData(const std::string& saveKey) const;
  // Starts the one saved under that key; false if there is none or it is done.
  bool CheckCustomTut(const std::string& saveKey, Action<> onFinish = {});
  // The same, also for one that is done.
  bool CheckCustomTut2(const std::string& saveKey, Action<> onFinish = {});

  const TutorialData* GetCurrent() const { return tutorialMapData_; }
  // Not yet true for one that is only waiting for its start.
  bool IsRunning() const { return currentStep_ != nullptr; }
  bool IsShowingTut(const std::string& saveKey) const {
    return IsRunning() && tutorialMapData_->save_key == saveKey;
  }
  void SetOnFinishCallBack(Action<> onFinish) { onFinish_ = std::move(onFinish); }

  void ResetAll();
  // After saved progress was replaced: tutorials that the player is past count as done.
  void OnForceSetData();

  // What the table's action names stand for; none for an unknown one.
  static Action<> GetActionStep(const std::string& name);  // a tap on what is lit up
  static Action<> GetBgAction(const std::string& name);    // a tap beside it
  static void GetActionStart(const std::string& name);     // runs at the start of a step
  static Action<> GetActionStartTut(const std::string& name);
  static Action<> GetActionBg(const std::string& name);

 private:
  static constexpr float kWatchTime = 0.25f, kPatience = 2;

  void BeginStep();
  void EndTutorial(bool isDone);
  void Finish(bool isDone = true);
  void Track() const;
  void ShowTargets();
  void ShowSpeech() const;
  void PlanNext();
  void NextAfter(float seconds);
  // A tap's action, and after it the next step.
  Action<> Advance(Action<> (*find)(const std::string&), const std::string& action);
  void ReCheckPositonForcus();
  void Watch();

  const TutorialData* tutorialMapData_ = nullptr;
  const TutorialStep* currentStep_ = nullptr;
  int currentStepIdx_ = 0;  // of the step that comes next
  int stepsBegun_ = 0;      // tells whether an action has already led on
  Action<> onFinish_;
  Tween watch_, next_;
  float timeShown_ = 0, timeLost_ = 0;  // how long the step is there, and how long its target is not
};
