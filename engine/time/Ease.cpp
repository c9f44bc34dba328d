/*
 * Maps progress t, from 0 to 1, to the eased share of the way. An Out curve such as OutQuad is its
 * In curve turned around, which is why u, the rest of the way, stands in for t. Most curves take t
 * as it comes, so callers keep it in range.
 */
#include "engine/time/Ease.h"

#include <cmath>

namespace {

constexpr float kPi = 3.14159265f;
constexpr float kOvershoot = 1.70158f;

// Four parabolas, with t shifted to the lowest point of the one it falls in. They meet at 1: at t
// = 2 / 2.75 the second gives 0.25 + 0.75.
float OutBounce(float t) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return t -= 1.5f / d, n * t * t + 0.75f;
  if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + 0.9375f;
  return t -= 2.625f / d, n * t * t + 0.984375f;
}

}  // namespace

float Eased(Ease ease, float t) {
  float u = 1 - t;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InQuad:
      return t * t;
    case Ease::OutQuad:
      return 1 - u * u;
    case Ease::InOutQuad:
      return t < 0.5f ? 2 * t * t : 1 - 2 * u * u;
    case Ease::InCubic:
      return t * t * t;
    case Ease::OutCubic:
      return 1 - u * u * u;
    case Ease::InOutCubic:
      return t < 0.5f ? 4 * t * t * t : 1 - 4 * u * u * u;
    case Ease::InSine:
      return 1 - std::cos(t * kPi / 2);
    case Ease::OutSine:
      return std::sin(t * kPi / 2);
    case Ease::InOutSine:
      return (1 - std::cos(t * kPi)) / 2;
    case Ease::InBack:
      // Goes below 0 first: t = 0.5 gives about -0.088.
      return t * t * ((kOvershoot + 1) * t - kOvershoot);
    case Ease::OutBack:
      return 1 - u * u * ((kOvershoot + 1) * u - kOvershoot);
    case Ease::InOutBack: {
      constexpr float s = kOvershoot * 1.525f;
      // Runs from 0 to 1 in the first half and back in the second, so one formula serves both.
      float v = 2 * (t < 0.5f ? t : u);
      float half = v * v * ((s + 1) * v - s) / 2;
      return t < 0.5f ? half : 1 - half;
    }
    case Ease::OutBounce:
      return OutBounce(t);
    case Ease::OutElastic:
      // The ends are set by hand, as the formula gives about 1.0005 at t = 1.
      return t <= 0 ? 0 : t >= 1 ? 1 : std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * kPi / 3) + 1;
    // Flashes to the end value and back three times, then stays there.
    case Ease::OutFlash:
      // At t = 1/7 the sine is 1 and the result is 1; at 2/7 it is 0 and leaves t itself, 0.29. So
      // the later dips are shallower.
      return t >= 1 ? 1 : std::abs(std::sin(t * kPi * 3.5f)) * u + t;
  }
  return t;
}
