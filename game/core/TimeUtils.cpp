/*
 * Keeps the last server time with the trusted clock's reading at that moment, and later adds the
 * milliseconds passed since.
 */
#include "game/core/TimeUtils.h"

#include "engine/device/Device.h"
#include "engine/time/Time.h"

void TimeUtils::SyncServerTime(DateTime serverTimeUtc) {
  Device::TrustTime(serverTimeUtc.ToUnixMillis());
  m_ServerTime = serverTimeUtc;
  // Read after TrustTime, so the later difference is taken on the clock as that call leaves it.
  m_SyncedAt = Time::TrustedMillis();
  useServerTime = true;
}

DateTime TimeUtils::GetStableServerTime() {
  return useServerTime ? m_ServerTime.AddMillis(Time::TrustedMillis() - m_SyncedAt) : DateTime::UtcNow();
}

int TimeUtils::SecondsUntil(const std::string& serverTime) {
  std::optional<DateTime> end = DateTime::Parse(serverTime);
  return end ? end->SecondsSince(GetStableServerTime()) : 0;
}

int TimeUtils::SecondsLeft(const std::string& end, int wholeWait) {
  std::optional<DateTime> done = DateTime::Parse(end);
  if (!done) return -1;
  int left = done->SecondsSince(GetTimeAntiCheat());
  // With a wait of 3600, an end 1800 seconds ahead gives 1800 and one 4000 ahead gives 0. An end
  // already past stays negative.
  return left > wholeWait ? 0 : left;
}

DateTime TimeUtils::GetStableLocalTime() {
  return GetStableServerTime().AddSeconds(Time::UtcOffsetMinutes() * 60);
}
