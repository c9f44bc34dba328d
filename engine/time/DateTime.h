#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A moment on a calendar without a time zone, to the millisecond. The earliest one is the first day of the
// year 1. Differences are plain milliseconds.
class DateTime {
 public:
  constexpr DateTime() = default;  // the earliest
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static DateTime Now();         // the device's local clock, which the player can set
  static DateTime UtcNow();      // the device's clock in universal time
  static DateTime TrustedNow();  // local time at home, whatever was done to the device's clock
  static DateTime FromUnixMillis(int64_t millis);
  int64_t ToUnixMillis() const;

  // The two formats of saved dates: "yyyy/MM/dd HH:mm:ss" and "yyyy/MM/dd". Anything else gives none.
  static std::optional<DateTime> Parse(std::string_view text);
  static std::optional<DateTime> ParseDate(std::string_view text);
  std::string ToString() const;
  std::string ToDateString() const;

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return static_cast<int>(millis_ / 3'600'000 % 24); }
  int Minute() const { return static_cast<int>(millis_ / 60'000 % 60); }
  int Second() const { return static_cast<int>(millis_ / 1000 % 60); }
  int DayOfWeek() const { return static_cast<int>((DayNumber() + 1) % 7); }  // 0 is Sunday
  int64_t DayNumber() const { return millis_ / 86'400'000; }
  DateTime Date() const { return DateTime(DayNumber() * 86'400'000); }

  DateTime AddMillis(int64_t millis) const { return DateTime(millis_ + millis < 0 ? 0 : millis_ + millis); }
  DateTime AddSeconds(double seconds) const { return AddMillis(static_cast<int64_t>(seconds * 1000)); }
  DateTime AddDays(int days) const { return AddMillis(days * int64_t{86'400'000}); }
  int64_t operator-(DateTime other) const { return millis_ - other.millis_; }
  // Whole seconds since another moment, towards zero, within the range of an int.
  int SecondsSince(DateTime other) const;
  auto operator<=>(const DateTime&) const = default;

 private:
  explicit constexpr DateTime(int64_t millis) : millis_(millis) {}
  int64_t millis_ = 0;
};
