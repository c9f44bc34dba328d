#pragma once

#include "game/ui/HintText.h"

// One hint bubble that a popup moves from place to place.
class HintBubble {
 public:
  // Makes the bubble or moves it, with a small bounce; it hides by itself after 3 s.
  static void Show(Ref<HintText>& bubble, Node& parent, Vec3 place, const std::string& text, Action<> onHide);
};
