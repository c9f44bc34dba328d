#pragma once

#include "engine/object/Vec.h"

namespace DoubleTap {

// What takes a tap and is no Button says where: the second half of a double one is for no button either.
void Spend(Vec2 place);
// Any press, whatever takes it: while a finger taps on, a rest goes on. See Button::RestAfterTap.
void Continue(Vec2 place);
// Called while a Button answers that uses up one of something: a double tap takes one, but who taps on, more.
// What costs calls Button::RestAfterTap instead.
void TakeOne();
struct Press {
  Vec2 at;
  int number = 0;  // how many there were
};
Press Last();
// A price has come up, maybe under the finger. No button that `costs` answers where that went down last, for
// 0.9 s and as long as one taps on there, or until another button is tapped.
void ShowPrice(Vec2 place = Last().at);
// The second half of a double tap, whose first half was for something else.
bool IsSecond(Vec2 place);
// What has come under the finger is like what was tapped, and costs nothing: the next tap means it.
void Forget();

}  // namespace DoubleTap
