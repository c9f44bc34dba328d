#pragma once

#include "engine/canvas/Image.h"
#include "engine/time/Tween.h"

// The two looks of a gift box: closed, and open with what was in it.
class BoxTrigger : public Component {
 public:
  Ref<Image> imgBox;
  std::string sprBoxEmpty, sprBoxClose;
  OptionalRef<Node> confetti, flare, reward;
  float openAfter = -1;  // seconds after it is switched on; below 0: not by itself

  void OnEnable() override;
  void OnDisable() override { open_.Kill(); }
  void OnOpenBox();
  void SetUpBox();

  FIELDS(BoxTrigger, imgBox, sprBoxEmpty, sprBoxClose, confetti, flare, reward, openAfter)

 private:
  Tween open_;
};
