#pragma once

#include "engine/time/Tween.h"

// A part of the win popup that pops into place when its turn comes.
class EffectGameWinItem : public Component {
 public:
  void StartAnim(float timeDelayShow);

 private:
  Tween sequence_;
};
