#pragma once

#include <string>
#include <string_view>
#include <vector>

// What kind of character a code point is. Damaged UTF-8 is passed over.
class Unicode {
 public:
  static std::vector<char32_t> Decode(std::string_view utf8);
  static std::string Encode(const std::vector<char32_t>& text);

  static bool IsLetterOrDigit(char32_t character);
  static bool IsWhiteSpace(char32_t character);
  static bool IsUpper(char32_t character);
  static bool IsSymbol(char32_t character);   // other than signs of money, mathematics and accents
  static bool IsControl(char32_t character);  // also formatting, private and unassigned ones
  static char32_t ToLower(char32_t character);
};
