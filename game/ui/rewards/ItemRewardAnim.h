#pragma once

#include "engine/object/Node.h"
#include "engine/time/Tween.h"

// Lets its content pop in a moment after it is switched on.
class ItemRewardAnim : public Component {
 public:
  float timeDelay = 0;
  Ref<Node> root;
  void OnEnable() override;
  void OnDisable() override { show_.Kill(); }
  FIELDS(ItemRewardAnim, timeDelay, root)

 private:
  Tween show_;
};
