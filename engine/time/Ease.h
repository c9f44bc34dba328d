#pragma once

// How a tween passes from its start to its end. OutQuad is the default everywhere.
enum class Ease {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InSine,
  OutSine,
  InOutSine,
  InBack,
  OutBack,
  InOutBack,
  OutBounce,
  OutElastic,
  OutFlash
};

float Eased(Ease ease, float t);
