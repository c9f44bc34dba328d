/*
 * Converts between one count of milliseconds, which starts with the year 1, and calendar dates,
 * Unix time and the two text formats. Calendar work goes through DaysOf and DateOf, which leave
 * month lengths and leap years to std::chrono. The three clocks differ only in which time of Time
 * they read and which offset they add before FromUnixMillis.
 */
#include "engine/time/DateTime.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <climits>

#include "engine/time/Time.h"

namespace {

using namespace std::chrono;
constexpr int64_t kEpochDays = 719162;  // from the first day of the year 1 to 1970

// The month must be from 1 to 12. A day past the end of its month runs on into the next: 30
// February 2023 becomes 2 March.
int64_t DaysOf(year_month_day date) { return sys_days(date).time_since_epoch().count() + kEpochDays; }
year_month_day DateOf(int64_t dayNumber) { return sys_days(days(dayNumber - kEpochDays)); }

// Digits where the pattern has a 0, the very sign elsewhere.
bool Matches(std::string_view text, std::string_view pattern) {
  if (text.size() != pattern.size()) return false;
  for (size_t i = 0; i < text.size(); ++i)
    if (pattern[i] == '0' ? text[i] < '0' || text[i] > '9' : text[i] != pattern[i]) return false;
  return true;
}
// Checks nothing, so Matches has to come first. From "2024/03/15", position 5 and count 2 give 3.
int Number(std::string_view text, size_t from, size_t count) {
  int value = 0;
  for (char digit : text.substr(from, count)) value = value * 10 + (digit - '0');
  return value;
}

}  // namespace

DateTime::DateTime(int y, int m, int d, int hour, int minute, int second)
    : millis_(DaysOf(year(y) / month(static_cast<unsigned>(m)) / day(static_cast<unsigned>(d))) * 86'400'000 +
              (hour * 3600 + minute * 60 + second) * int64_t{1000}) {}

// Unix time 0 becomes day 719162.
DateTime DateTime::FromUnixMillis(int64_t millis) { return DateTime(millis + kEpochDays * 86'400'000); }
int64_t DateTime::ToUnixMillis() const { return millis_ - kEpochDays * 86'400'000; }
DateTime DateTime::Now() {
  // An offset of 540 minutes puts the result 9 hours ahead of universal time.
  return FromUnixMillis(Time::DeviceMillis() + Time::UtcOffsetMinutes() * int64_t{60'000});
}
DateTime DateTime::UtcNow() { return FromUnixMillis(Time::DeviceMillis()); }
DateTime DateTime::TrustedNow() {
  return FromUnixMillis(Time::TrustedMillis() + Time::HomeOffsetMinutes() * int64_t{60'000});
}

std::optional<DateTime> DateTime::ParseDate(std::string_view text) {
  if (!Matches(text, "0000/00/00")) return std::nullopt;
  year_month_day date = year(Number(text, 0, 4)) / month(static_cast<unsigned>(Number(text, 5, 2))) /
                        day(static_cast<unsigned>(Number(text, 8, 2)));
  // Refuses dates such as 30 February. std::chrono knows a year 0, but it lies before the earliest
  // moment.
  if (!date.ok() || date.year() < year(1)) return std::nullopt;
  return DateTime(DaysOf(date) * 86'400'000);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  // The pattern fixes the length too, so the positions below are within the text.
  if (!Matches(text, "0000/00/00 00:00:00")) return std::nullopt;
  auto date = ParseDate(text.substr(0, 10));
  int hour = Number(text, 11, 2), minute = Number(text, 14, 2), second = Number(text, 17, 2);
  if (!date || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  return date->AddMillis((hour * 3600 + minute * 60 + second) * int64_t{1000});
}

std::string DateTime::ToDateString() const {
  // The padding makes the text fit ParseDate again, for years up to 9999.
  return fmt::format("{:04}/{:02}/{:02}", Year(), Month(), Day());
}
std::string DateTime::ToString() const {
  return fmt::format("{} {:02}:{:02}:{:02}", ToDateString(), Hour(), Minute(), Second());
}

int DateTime::Year() const { return static_cast<int>(DateOf(DayNumber()).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(DayNumber()).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(DayNumber()).day())); }

int DateTime::SecondsSince(DateTime other) const {
  // Division drops the fraction, so -1500 ms give -1. The limits are applied before the cast, as
  // an int of seconds holds only about 68 years.
  return static_cast<int>(std::clamp<int64_t>((millis_ - other.millis_) / 1000, INT_MIN, INT_MAX));
}
