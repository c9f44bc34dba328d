#pragma once

#include "engine/time/Tween.h"

// Small movements that a screen file gives to its pictures. Each runs while its node is switched on.

// Turns clockwise for ever.
class RotateEndless : public Component {
 public:
  float timeRotate = 8;
  void OnEnable() override;
  void OnDisable() override { tRotate_.Kill(); }
  FIELDS(RotateEndless, timeRotate)

 private:
  Tween tRotate_;
};

// Shakes its head now and then.
class RotateEndlessSmall : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { mySequence_.Kill(); }

 private:
  Tween mySequence_;
};

// Turns a picture around like a card, and back.
class RotateTo3D : public Component {
 public:
  Ref<Node> imageTransform;
  float rotateDuration = 3, idleDuration = 5;
  void OnEnable() override;
  void OnDisable() override { rotationSequence_.Kill(); }
  FIELDS(RotateTo3D, imageTransform, rotateDuration, idleDuration)

 private:
  Tween rotationSequence_;
};

// Hops a little now and then.
class SimpleMoveEndless : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Tween mySequence_;
  Vec3 startPos_;
};

// Pops in once.
class SimpleScale : public Component {
 public:
  float timeDelay = 0;
  bool hideWhenStart = false;
  void OnEnable() override;
  void OnDestroy() override { mySequence_.Kill(); }
  FIELDS(SimpleScale, timeDelay, hideWhenStart)

 private:
  Tween mySequence_;
};

// Bounces now and then.
class SimpleScaleEndless : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { mySequence_.Kill(); }

 private:
  Tween mySequence_;
};

// Breathes.
class SimpleScaleEndlessBasic : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { mySequence_.Kill(); }

 private:
  Tween mySequence_;
};

// Bounces a little less and less often.
class SimpleScaleEndlessDelay : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { mySequence_.Kill(); }

 private:
  Tween mySequence_;
};

// Crosses the screen once on a wave.
class MoveLineSin : public Component {
 public:
  float speedUpDown = 5, distanceUpDown = 3;
  int moveX = 2700;
  bool isEndMove = false;
  void OnEnable() override;
  void OnUpdate() override;
  FIELDS(MoveLineSin, speedUpDown, distanceUpDown, moveX)

 private:
  Vec3 startPos_;
  bool isGetPos_ = false;
  Tween move_;
};

// A banner that drops in from above.
class UIDropDown : public Component {
 public:
  float timeDelay = 2;
  void OnEnable() override;
  void OnDisable() override { drop_.Kill(); }
  FIELDS(UIDropDown, timeDelay)

 private:
  Tween drop_;
};
