/*
 * Adds up each frame's seconds, scaled for game time, unscaled for real time and the wall clocks.
 */
#include "engine/time/Time.h"

#include <utility>

void Time::Start(int64_t millisSince1970, int utcOffsetMinutes) {
  now = realNow = 0;
  delta = realDelta = realDeltaBefore = 0;
  scale = 1;
  frames = 0;
  deviceShift = 0;
  started = millisSince1970;
  utcOffset = homeOffset = utcOffsetMinutes;
}

void Time::Advance(double seconds) {
  realDeltaBefore = std::exchange(realDelta, static_cast<float>(seconds));
  delta = realDelta * scale;
  realNow += seconds;
  now += seconds * scale;
  ++frames;
}

void Time::SetWallClocks(int64_t trustedMillis, int64_t deviceMillis) {
  // RealNow stays untouched: moving the base by the difference makes TrustedMillis return exactly
  // trustedMillis.
  started += trustedMillis - TrustedMillis();
  deviceShift = deviceMillis - trustedMillis;
}
