#pragma once

#include "game/ui/messages/HintText.h"

// The one hint bubble of a popup, which moves to whatever is to be explained and hides by itself after 3 s.
class HintBubble {
 public:
  Ref<HintText> hintText;  // made when it is first needed

  // With a small bounce.
  void Show(Node& parent, Vec3 place, const std::string& text);
  // For a tap on a thing of the popup: explains it, at this distance; a second tap hides the bubble.
  void Toggle(const Node& thing, Vec3 offset, const std::string& text);
  void Destroy();

 private:
  ObjectId lastPosId_;  // of the thing explained last
};
