#pragma once

#include "engine/object/Singleton.h"

namespace GamePlay {

// The scripted lessons inside a level. None is written yet: nothing is held up, and whoever waits for a lesson's end goes
// on at once.
class TutorialController : public SingletonOnce<TutorialController> {
 public:
  static inline bool hasTut = false, isSpecialTut = false;
  static inline bool pauseGame = false, pauseCreatCus = false, pauseTopBarTime = false, pauseCusTimer = false, pauseTimeCombo = false;

  void OnSetUpLevelEvent() {}
  void OnStartGameEvent() {}
  void OnBubbleShowEvent() {}
  void OnDoubleClickEvent() {}

  // Whether a lesson gives an item another cooking time.
  static bool IsOverrideTimer(const std::string&, float&) { return false; }

  static void ShowTutLevelBurn(Vec3, const Action<>& then) { then(); }
  static void ShowTutLevelTrash(Vec3, const Action<>& then) { then(); }
  static void ShowTutLevelCusLeave(Vec3, const Action<>& then) { then(); }
  static void ShowTutTimeGoal(const Action<>& then) { then(); }
  static void ShowTutCusGoal(const Action<>& then) { then(); }
  static void ShowTutTimeFood(int, const Action<>& then) { then(); }
  static void ShowTutCusFood(int, const Action<>& then) { then(); }

  // A lesson that was left with its level must not go on in the next.
  static void Reset() { hasTut = isSpecialTut = pauseGame = pauseCreatCus = pauseTopBarTime = pauseCusTimer = pauseTimeCombo = false; }
};

}  // namespace GamePlay
