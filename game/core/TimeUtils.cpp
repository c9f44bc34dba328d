#include "game/core/TimeUtils.h"

#include "engine/time/Time.h"

void TimeUtils::SyncServerTime(DateTime serverTimeUtc) {
  m_ServerTime = serverTimeUtc;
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

DateTime TimeUtils::GetStableLocalTime() {
  return GetStableServerTime().AddSeconds(Time::UtcOffsetMinutes() * 60);
}
