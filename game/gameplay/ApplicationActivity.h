#pragma once

#include "engine/object/Singleton.h"

// Pauses a running level, or mini-game, when the player turns away from the game.
class ApplicationActivity : public SingletonPersistent<ApplicationActivity> {
 public:
  bool isPaused = false;

  void OnEnable() override;
  void OnDisable() override;
  // Also asked when play begins: the player may have left while the goal was shown.
  void PauseLevelIfAway();

 private:
  void OnFocus(bool hasFocus) { OnAway(!hasFocus); }
  void OnPause(bool paused) { OnAway(paused); }
  void OnAway(bool away);
};
