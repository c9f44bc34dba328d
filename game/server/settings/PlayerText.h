#pragma once

#include <string>

// What players may type where others, or the server, read it: letters, digits and blanks.
class PlayerText {
 public:
  static std::string Clean(const std::string& typed);  // without anything else
  static bool IsValid(const std::string& text, int minLength, int maxLength);
};
