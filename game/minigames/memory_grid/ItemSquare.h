#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/TapArea.h"

namespace MemoryGrid {

// One square of the board. It answers as soon as the finger touches it.
class ItemSquare : public Component {
 public:
  Ref<TapArea> button;
  Ref<Node> root, iconCorrect, iconWrong, sparks;
  bool isActive = false;  // one to find
  bool isFound = false;

  void OnCreate() override;
  // Shows it for so long if it is to be remembered.
  void Setup(int seconds);
  void OnClickButton();
  void ShowResult();
  void ShowResultByHint();
  void Cheer(float delay);  // the level is won

  FIELDS(ItemSquare, button, root, iconCorrect, iconWrong, sparks)
};

}  // namespace MemoryGrid
