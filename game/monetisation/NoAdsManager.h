#pragma once

#include "engine/object/Action.h"

// The offer to play without adverts. It is not made yet.
class NoAdsManager {
 public:
  static inline int timeRemaining = 0;

  static bool CanShowButton() { return false; }
  static void LevelWinCount() {}
  static void OnExpried() {}
  static void OpenPopup() {}
  static Action<> CanAutoPopup() { return {}; }
};
