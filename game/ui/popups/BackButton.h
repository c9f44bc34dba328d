#pragma once

#include "engine/object/Component.h"

// Stands on the button by which one leaves what it lies on: its cross, its "no", its arrow back, the ground
// of a help page, or the pause of a level. `close` and `back` buttons have it by their style:
//
//   <Button name="btnContinue" with="WayOut" .../>
class WayOut : public Component {};

// The device's back button, or Escape, does what a tap on the topmost WayOut does. A question without a cross
// has none and stays: "no" may be what loses most. While somebody types, it ends that, and no more.
struct BackButton {
  static void Press();
};
