#pragma once

#include <cstdint>

// The clocks. Each stands still until the frame loop, or a test, moves it.
class Time {
 public:
  static double Now() { return now; }          // game time, scaled
  static double RealNow() { return realNow; }  // time since the start, unscaled
  static float Delta() { return delta; }       // game seconds of this frame
  static float RealDelta() { return realDelta; }
  static float RealDeltaBefore() { return realDeltaBefore; }  // of the frame before
  static int64_t FrameCount() { return frames; }
  static float Scale() { return scale; }
  static void SetScale(float newScale) { scale = newScale; }

  // The device's wall clock in milliseconds since 1970, UTC; the player can set it, and so can a test.
  static int64_t DeviceMillis() { return started + static_cast<int64_t>(realNow * 1000) + deviceShift; }
  // The same, without whatever the player did to the clock.
  static int64_t TrustedMillis() { return started + static_cast<int64_t>(realNow * 1000); }
  static int64_t DeviceShiftMillis() { return deviceShift; }
  static void ShiftDeviceClock(int64_t millis) { deviceShift += millis; }
  // Minutes east of Greenwich by which the device shows local time.
  static int UtcOffsetMinutes() { return utcOffset; }
  // The same where the game was first played. What counts down by the trusted clock keeps to it, so that no
  // journey makes it longer or shorter.
  static int HomeOffsetMinutes() { return homeOffset; }
  static void SetHomeOffset(int minutes) { homeOffset = minutes; }

  // Sets the two wall clocks anew and leaves all others as they are, such as after the device has slept.
  static void SetWallClocks(int64_t trustedMillis, int64_t deviceMillis);
  static void Start(int64_t millisSince1970, int utcOffsetMinutes);
  static void Advance(double seconds);

 private:
  static inline double now = 0, realNow = 0;
  static inline float delta = 0, realDelta = 0, realDeltaBefore = 0, scale = 1;
  static inline int64_t frames = 0, started = 0, deviceShift = 0;
  static inline int utcOffset = 0, homeOffset = 0;
};
