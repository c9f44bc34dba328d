#pragma once

#include "engine/object/Component.h"
#include "engine/time/Tween.h"

namespace EventHT {

// One row of an information panel. It pops up after a while, so that the rows come one by one.
class ItemInfor : public Component {
 public:
  void Hide();
  void ShowAnim(float timeDelay);

 private:
  Tween t_;
};

}  // namespace EventHT
