#pragma once

#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"

namespace EventPhotoPuzzle {

// The clovers of a won level. They are the player's as soon as this is shown.
class PhotoPuzzleDropDrown : public Component {
 public:
  Ref<Text> txtClover, txtAdded;
  Ref<Node> flyingClover;
  float delayShow = 2.5f;

  void OnEnable() override;
  FIELDS(PhotoPuzzleDropDrown, txtClover, txtAdded, flyingClover, delayShow)

 private:
  void Fly();
  int before_ = 0, after_ = 0;
};

}  // namespace EventPhotoPuzzle
