#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

// The text forms of saved moments.
class DateTimeUtils {
 public:
  static std::string GetStringFormatExact(DateTime time) { return time.ToString(); }  // 2024/03/09 17:05:00
  static std::string ToShortDateStringExact(DateTime time) { return time.ToDateString(); }  // 2024/03/09
  static std::string ToLocalTime(DateTime utc);
  static std::string ToLocalTime(const std::string& utc);  // as it is if it is no time

  // False leaves the value as it was.
  static bool TryParseExact(std::string_view time, DateTime& returnValue);
  static bool TryParseShortDate2(std::string_view time, DateTime& returnValue);
  // False leaves the earliest moment there is.
  static bool TryParseExact2(std::string_view time, DateTime& returnValue);
  static bool TryParseShortDate(std::string_view time, DateTime& returnValue);

  static DateTime GetTomorrowTimeStamp();  // the last second of today
  static std::string TimeAgo2(DateTime time);
  static DateTime FromBinary(int64_t value);
  // Always no: to compare days, use DateTime::DayNumber.
  static bool IsSameDays(int64_t /*yesterday*/, int64_t /*today*/) { return false; }
};
