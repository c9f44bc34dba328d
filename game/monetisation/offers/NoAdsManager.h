#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

// The offer to play without full-screen adverts, which every purchase brings. It is made to players who have
// seen one and have never bought anything, for a while at a time.
class NoAdsManager {
 public:
  static inline int levelWinCount = 0;   // in this run, since the offer was last seen
  static inline int timeRemaining = -1;  // seconds, by the last CanShowButton
  OF_PLAYER(levelWinCount, timeRemaining);

  static Action<> CanAutoPopup();
  static bool CanShowButton();
  // Chooses the restaurant in which the next time begins.
  static void OnExpried();
  static void LevelWinCount() { ++levelWinCount; }
  static void OpenPopup();
};
