#pragma once

#include "game/data/Whereabouts.h"

// A level of an event, from its end on: what it counts for, and where it leads.
class TourLevel {
 public:
  static bool IsInGame();
  // Before a level: it counts for the run of the event in which it was chosen.
  static void NoteRun(GamePlay::LevelModeType mode);
  static bool IsOfThisRun();
  // Both open what the player sees next.
  static void OnWin();
  static void OnLose();
};
