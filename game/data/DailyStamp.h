#pragma once

#include <string_view>

// A moment among the common saved values that tells whether a new day has begun since, by the device's clock.
class DailyStamp {
 public:
  static void Set(std::string_view key);
  // The first question sets the stamp.
  static bool IsNewDay(std::string_view key);
};
