#pragma once

#include <string>

#include "engine/time/DateTime.h"

// The clocks that the player cannot set: the server's, and the device's own without what was done to it.
class TimeUtils {
 public:
  static inline bool useServerTime = false;  // a server time has been received

  static void SyncServerTime(DateTime serverTimeUtc);
  static DateTime GetStableServerTime();  // UTC; the device's until the first login
  static DateTime StableServerTime() { return GetStableServerTime(); }
  // Until a moment that the server has told; negative once it has passed, and 0 when it cannot be read.
  static int SecondsUntil(const std::string& serverTime);
  static DateTime GetStableLocalTime();
  static DateTime StableLocalTime() { return GetStableLocalTime(); }
  static DateTime GetTimeAntiCheat() { return DateTime::TrustedNow(); }
  // Until the end of a wait that was saved by that clock; -1 without one. An end further ahead than the whole
  // wait was written while the clock was wrong: then it is over.
  static int SecondsLeft(const std::string& end, int wholeWait);

 private:
  static inline DateTime m_ServerTime;
  static inline int64_t m_SyncedAt = 0;
};
