#pragma once

#include "engine/time/Tween.h"

// A card of the help page; pops up after a delay.
class GameHelpItem : public Component {
 public:
  Ref<Node> root;  // what is scaled
  Tween t;

  void ShowAnim(float delay);
  void Hide();

  FIELDS(GameHelpItem, root)
};
