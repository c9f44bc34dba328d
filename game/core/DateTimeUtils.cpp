#include "game/core/DateTimeUtils.h"

#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"

static bool Take(std::optional<DateTime> parsed, DateTime& returnValue) {
  if (parsed) returnValue = *parsed;
  return parsed.has_value();
}

std::string DateTimeUtils::ToLocalTime(DateTime utc) {
  return GetStringFormatExact(utc.AddSeconds(Time::UtcOffsetMinutes() * 60));
}

std::string DateTimeUtils::ToLocalTime(const std::string& utc) {
  std::optional<DateTime> time = DateTime::Parse(utc);
  return time ? ToLocalTime(*time) : utc;
}

bool DateTimeUtils::TryParseExact(std::string_view time, DateTime& returnValue) {
  return Take(DateTime::Parse(time), returnValue);
}

bool DateTimeUtils::TryParseShortDate2(std::string_view time, DateTime& returnValue) {
  return Take(DateTime::ParseDate(time), returnValue);
}

bool DateTimeUtils::TryParseExact2(std::string_view time, DateTime& returnValue) {
  returnValue = {};
  return TryParseExact(time, returnValue);
}

bool DateTimeUtils::TryParseShortDate(std::string_view time, DateTime& returnValue) {
  returnValue = {};
  return TryParseShortDate2(time, returnValue);
}

DateTime DateTimeUtils::GetTomorrowTimeStamp() { return DateTime::Now().Date().AddSeconds(86399); }

std::string DateTimeUtils::TimeAgo2(DateTime time) {
  constexpr int64_t kMinute = 60'000, kHour = 60 * kMinute, kDay = 24 * kHour;
  int64_t span = TimeUtils::StableServerTime() - time;
  int64_t seconds = span / 1000 % 60, minutes = span / kMinute % 60, hours = span / kHour % 24,
          days = span / kDay;
  auto several = [](int64_t count, const char* unit) { return std::to_string(count) + " " + unit + " ago"; };
  if (span <= kMinute) return several(seconds < 0 ? 1 : seconds, "seconds");
  if (span <= kHour) return minutes < 2 ? "a minute ago" : several(minutes, "minutes");
  if (span <= kDay) return hours < 2 ? "an hour ago" : several(hours, "hours");
  if (span <= 30 * kDay) return days < 2 ? "yesterday" : several(days, "days");
  if (span <= 365 * kDay) return days < 31 ? "a month ago" : several(days / 30, "months");
  return days < 366 ? "a year ago" : several(days / 365, "years");
}

DateTime DateTimeUtils::FromBinary(int64_t value) {
  // 62 bits of 100 ns ticks since the year 1; the two highest tell the kind of time.
  constexpr int64_t kTicks = 0x3fffffffffffffff;
  return DateTime().AddMillis((value & kTicks) / 10'000);
}
