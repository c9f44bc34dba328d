#pragma once

#include <string>

// Cleans what players write to each other: bad words, addresses of web sites, shouting and rows of
// punctuation.
class WordFilterManager {
 public:
  static void Init();  // reads the word lists, one for each language
  static std::string Replace(const std::string& text);
};
