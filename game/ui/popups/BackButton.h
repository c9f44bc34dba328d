#pragma once

// The device's back button does what a tap on the way out of the topmost screen does: its cross, its "no",
// its arrow back, or the pause of a level. A message box without a cross stays. While somebody types, it ends
// that, and no more.
struct BackButton {
  static void Press();
};
