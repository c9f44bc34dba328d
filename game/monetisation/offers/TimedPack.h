#pragma once

#include "engine/object/Action.h"

struct TableTimedPack;

// A pack that comes up by itself and is then sold for a while. Until it is bought it shows itself again now
// and then, and some time after its end it begins anew.
struct TimedPack {
  const TableTimedPack& (*table)();
  void (*open)();
  // Where the saved game keeps it. `time` is that of its start or of its end, the next that of its last look.
  const char *shown, *bought, *time, *lastShown;
  bool keepsEnd;

  bool IsUnlocked() const;
  bool IsBought() const;
  void NoteBought() const;
  int SecondsLeft() const;  // below 1 before it has begun, and after its end
  bool IsOnSale() const { return IsUnlocked() && !IsBought() && SecondsLeft() > 0; }
  Action<> ComeUp() const;  // on arrival; empty while it isn't due
  void BeginAnew() const;   // if it is time for that
};
