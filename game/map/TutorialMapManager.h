#pragma once

#include <string>

#include "engine/object/Singleton.h"

enum class TUTORIAL_LOCATION;
struct TutorialData;

// Runs the tutorials of the map, one at a time. None is written yet, so none starts.
class TutorialMapManager : public SingletonPersistent<TutorialMapManager> {
 public:
  // Whether one of that place is due at the level (-1: the one reached); it is then the current one.
  bool IsTutorialTrigger(TUTORIAL_LOCATION, int, int) { return false; }
  const TutorialData* GetCurrent() const { return nullptr; }
  void InitTutorialData(const TutorialData&) {}
  void StartTutorial(Action<> = {}) {}
  // The one saved under that key, unless it is done.
  const TutorialData* HasTutData(const std::string&) { return nullptr; }
  // Like CheckCustomTut, but starts it even when it is done.
  bool CheckCustomTut2(const std::string&, Action<> = {}) { return false; }
  // Starts the tutorial saved under that key; false if there is none.
  bool CheckCustomTut(const std::string&, Action<> = {}) { return false; }
  // After saved progress was replaced: tutorials that the player is past count as done.
  void OnForceSetData() {}
  void ResetAll() {}
};
