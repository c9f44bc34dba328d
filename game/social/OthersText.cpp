#include "game/social/OthersText.h"

#include <algorithm>

#include "engine/data/Unicode.h"
#include "game/core/text/WordFilterManager.h"

std::string OthersText(const std::string& text) {
  std::vector<char32_t> letters = Unicode::Decode(text);
  // Joiners are controls too, but many scripts and pictures are written with them.
  constexpr char32_t kNonJoiner = 0x200C, kJoiner = 0x200D;
  for (char32_t& letter : letters)
    if (letter == '\n' || letter == '\r' || letter == '\t' || letter == 0x2028 || letter == 0x2029)
      letter = ' ';
  std::erase_if(letters, [](char32_t c) { return Unicode::IsControl(c) && c != kNonJoiner && c != kJoiner; });
  return WordFilterManager::Replace(Unicode::Encode(letters));
}

std::string ShortName(const std::string& name) {
  constexpr size_t kRoom = 12;
  std::vector<char32_t> letters = Unicode::Decode(OthersText(name));
  if (letters.size() > kRoom) letters.resize(kRoom);
  return Unicode::Encode(letters);
}
