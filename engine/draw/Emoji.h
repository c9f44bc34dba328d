#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Signs with colours of their own, such as faces. A computer has a font with them, a phone's browser its own.
struct Emoji {
  int width = 0, height = 0;
  int ascent = 0;                // how far it stands above the line
  std::vector<uint32_t> pixels;  // from top to bottom

  static bool Has(char32_t letter);
  // Several that belong together become one. The size is that of the letters beside it.
  static int Width(const std::string& text, int size);
  static Emoji Draw(const std::string& text, int size);
};
