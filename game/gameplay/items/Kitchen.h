#pragma once

#include "engine/time/Tween.h"
#include "game/progression/upgrades/UpgradeConfig.h"

// What all kitchen items ask about the level and the player's upgrades.
class Kitchen {
 public:
  static const UpgradeData* Row(const std::string& config);  // none for an unknown upgrade
  static int UpgradeLevel(const std::string& config);        // 1 for an unknown one
  static int Quantity(const std::string& config);
  // From which level an item is there; -1: always.
  static int UnlockLevel(const std::string& config);
  static bool IsUnlocked(const std::string& config);

  // The booster that serves by itself is on, and the level goes on.
  static bool CanAutoServe();
  // A thing that was touched gives way and springs back.
  static Tween Pulse(Node& node, Vec3 rest);
  static Tween After(const Object* owner, float seconds, Action<> action) {
    return Tween::Delay(owner, seconds, std::move(action)).UseRealTime();
  }
};

// A pulse, a wait or a movement of a kitchen item stops while the level is paused, and is forgotten when it
// is reset.
class LevelComponent : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  virtual void OnPauseGame() {}
  virtual void OnUnPause() {}
  virtual void OnResetLevel() {}
};
