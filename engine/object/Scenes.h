#pragma once

#include <memory>
#include <string>

#include "engine/object/Listeners.h"
#include "engine/object/World.h"

// A scene on its way in. It stops at 0.9 until it may become the active one.
class SceneLoad {
 public:
  bool allowActivation = true;
  float Progress() const { return progress_; }
  bool IsDone() const { return done_; }

 private:
  friend class Scenes;
  std::string name_;
  float progress_ = 0;
  bool done_ = false;
};

// Scenes are screen files in the folder "Scenes" (or functions that a test gives). One is active at a time;
// loading another replaces everything below World::SceneRoot().
class Scenes {
 public:
  static bool Exists(const std::string& name);
  // Never finishes within the call. None when there is no such scene.
  static std::shared_ptr<SceneLoad> Load(const std::string& name);
  static const std::string& Active();

  // Called after the new scene's objects are enabled and before they start.
  static inline Listeners<> onLoaded;

  // The frame loop's step.
  static void Step();
  static void Clear();
};
