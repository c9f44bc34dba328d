#pragma once

#include "game/ui/messages/HintText.h"

// One hint bubble that a popup moves from place to place.
class HintBubble {
 public:
  // Makes the bubble or moves it, with a small bounce; it hides by itself after 3 s.
  static void Show(Ref<HintText>& bubble, Node& parent, Vec3 place, const std::string& text, Action<> onHide);
  // The same for a tap on one of several things: a second tap on it hides the bubble. `shownId` says whose
  // hint is shown, -1 for none.
  static void Toggle(Ref<HintText>& bubble, int& shownId, int id, Component& popup, Vec3 place,
                     const std::string& text);
};
