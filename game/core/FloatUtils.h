#pragma once

#include <string>
#include <string_view>

// Numbers as text, the same in every country.
class FloatUtils {
 public:
  static std::string GetExactFormat(float number);
  // Accepts white space, signs, parentheses, grouping commas and exponents. False leaves 0.
  static bool TryParseExact(std::string_view text, float& number);
};
