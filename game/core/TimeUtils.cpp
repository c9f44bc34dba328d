#include "game/core/TimeUtils.h"

#include "engine/time/Time.h"

void TimeUtils::SyncServerTime(DateTime serverTimeUtc) {
  m_ServerTime = serverTimeUtc;
  m_TimeSinceStartup = Time::RealNow();
  useServerTime = true;
}

DateTime TimeUtils::GetStableServerTime() {
  return useServerTime ? m_ServerTime.AddSeconds(Time::RealNow() - m_TimeSinceStartup) : DateTime::UtcNow();
}

DateTime TimeUtils::GetStableLocalTime() {
  return GetStableServerTime().AddSeconds(Time::UtcOffsetMinutes() * 60);
}
