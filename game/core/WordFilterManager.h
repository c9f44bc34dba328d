#pragma once

#include <string>

// Cleans what players write to each other.
class WordFilterManager {
 public:
  static void Init();
  static std::string Replace(const std::string& text);
};
