/*
 * Checks which texts DateTime accepts, and its arithmetic at leap days and limits.
 */
#include "engine/time/DateTime.h"

#include <gtest/gtest.h>

TEST(DateTime, ReadsOnlyTheSavedFormats) {
  struct Case {
    const char* text;
    bool valid;
  } cases[] = {{"2026/02/28 23:59:59", true},  {"2026/02/29 00:00:00", false},
               {"2024/02/29 00:00:00", true},  {"2026/2/28 23:59:59", false},
               {"2026/02/28 24:00:00", false}, {"2026-02-28 23:59:59", false},
               {"0001/01/01 00:00:00", true},  {"", false}};
  for (const Case& c : cases) {
    auto read = DateTime::Parse(c.text);
    EXPECT_EQ(read.has_value(), c.valid) << c.text;
    if (read) {
      // An accepted text must come back unchanged.
      EXPECT_EQ(read->ToString(), c.text);
    }
  }
}

TEST(DateTime, CountsAcrossTheCalendar) {
  EXPECT_EQ(DateTime(1970, 1, 1).ToUnixMillis(), 0);
  EXPECT_EQ(DateTime(2026, 12, 25).DayOfWeek(), 5);
  // 2024 has a 29 February, so this is two days.
  EXPECT_EQ(DateTime(2024, 3, 1).SecondsSince(DateTime(2024, 2, 28)), 2 * 86400);
  // The true distance does not fit, so the result stays at the largest 32-bit int.
  EXPECT_EQ(DateTime(2026, 1, 1).SecondsSince(DateTime()), 2147483647);
  EXPECT_EQ(DateTime().AddSeconds(-5), DateTime());
}
