#pragma once

#include <string>

#include "engine/object/Singleton.h"

// Runs the tutorials of the map, one at a time. None is written yet, so none starts.
class TutorialMapManager : public SingletonPersistent<TutorialMapManager> {
 public:
  // Starts the tutorial saved under that key; false if there is none.
  bool CheckCustomTut(const std::string&, Action<> = {}) { return false; }
  // After saved progress was replaced: tutorials that the player is past count as done.
  void OnForceSetData() {}
  void ResetAll() {}
};
