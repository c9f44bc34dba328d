#pragma once

#include "engine/canvas/Image.h"

// The two looks of a gift box: closed, and open with what was in it.
class BoxTrigger : public Component {
 public:
  Ref<Image> imgBox;
  std::string sprBoxEmpty, sprBoxClose;
  Ref<Node> confetti, flare, reward;

  void OnOpenBox();
  void SetUpBox();

  FIELDS(BoxTrigger, imgBox, sprBoxEmpty, sprBoxClose, confetti, flare, reward)
};
