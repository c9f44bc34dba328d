// Small helpers for a screen to put beside a progress bar. No screen does so yet.

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"

// Gives a label's outline and shadow another colour once the bar behind it has passed a mark.
class TextColorHelper : public Component {
 public:
  Color colorDefault, colorAfter;
  float processValue = 0.5f;
  Ref<Image> fillImage;

  void OnEnable() override { Apply(false); }
  void OnUpdate() override {
    bool passed = fillImage && fillImage->fill >= processValue;
    if (passed != isAfter_) Apply(passed);
  }
  FIELDS(TextColorHelper, colorDefault, colorAfter, processValue, fillImage)

 private:
  void Apply(bool after) {
    isAfter_ = after;
    if (auto* label = GetComponent<Text>())
      label->outline = label->shadow = after ? colorAfter : colorDefault;
    World::changed = true;
  }
  bool isAfter_ = false;
};
COMPONENT(TextColorHelper);

// Keeps an arrow at the end of a bar until the bar is full.
class ProgressFollow : public Component {
 public:
  Ref<Node> arrow;
  Ref<Image> imgProgress;
  float fillDone = 1;

  void OnStart() override {
    widthProgress_ = imgProgress->node().Size().x;
    startPosArrow_ = arrow->LocalPosition();
  }
  void OnUpdate() override {
    float fill = imgProgress->fill;
    if (fill == shownFill_ || widthProgress_ == 0) return;
    if (fill < fillDone || shownFill_ < fillDone)
      arrow->SetLocalPosition({fill * widthProgress_ + startPosArrow_.x, startPosArrow_.y, 0});
    shownFill_ = fill;
  }
  FIELDS(ProgressFollow, arrow, imgProgress, fillDone)

 private:
  float widthProgress_ = 0, shownFill_ = -1;
  Vec3 startPosArrow_;
};
COMPONENT(ProgressFollow);

// Draws a tick anew each time it is shown.
class FillTicked : public Component {
 public:
  Ref<Image> imgTick;
  void OnEnable() override {
    imgTick->SetFill(0);
    Tween::Fill(imgTick.Get(), 1, 0.2f);
  }
  FIELDS(FillTicked, imgTick)
};
COMPONENT(FillTicked);
