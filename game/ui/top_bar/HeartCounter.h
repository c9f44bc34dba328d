#pragma once

#include "engine/canvas/Text.h"

// How many hearts there are, or how long they are unlimited, with the time until the next one; for every bar
// that shows them.
class HeartCounter {
 public:
  Ref<Node> heartFull, heartCountDown, heartUnlimit;  // one of them is shown
  Ref<Text> txtHeart, txtHeart2, txtHeartCountDown, txtHeartUnlimit;

 protected:
  // False when they are full, so that no time goes on.
  bool ShowHearts();
};
