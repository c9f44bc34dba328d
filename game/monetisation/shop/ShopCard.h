#pragma once

#include "engine/time/Tween.h"

// A card that pops in when its turn comes, and out again when its part of the shop closes.
class ShopCard : public Component {
 public:
  static constexpr float kBetween = 0.08f;  // from one card to the next

  Ref<Node> root;           // what is animated
  float timeDelayShow = 0;  // its turn, in seconds

  void PlayShowAnim();
  void PlayHideAnim();

  FIELDS(ShopCard, root)

 private:
  Tween turn_, pop_;
};
