#include "game/social/OthersText.h"

#include <algorithm>

#include "engine/data/Unicode.h"
#include "engine/draw/Letters.h"
#include "game/core/text/WordFilterManager.h"

static constexpr char32_t kNonJoiner = 0x200C, kJoiner = 0x200D, kColored = 0xFE0F;

static bool IsShowable(char32_t letter) {
  // These are not seen themselves, but many scripts and emoji are written with them.
  if (letter == kNonJoiner || letter == kJoiner || letter == kColored) return true;
  return !Unicode::IsControl(letter) && (letter <= ' ' || FontsHave(letter));
}

// Colours are the game's own to give. Taking one mark out may leave another.
static void RemoveColors(std::string& text) {
  for (const char* mark : {"<color=", "</color>"})
    for (size_t at; (at = text.find(mark)) != text.npos;) {
      size_t end = text.find('>', at);
      text.erase(at, end == text.npos ? std::string_view(mark).size() : end + 1 - at);
    }
}

std::string OthersText(const std::string& text) {
  std::vector<char32_t> letters = Unicode::Decode(text);
  for (char32_t& letter : letters)
    if (letter == '\n' || letter == '\r' || letter == '\t' || letter == 0x2028 || letter == 0x2029)
      letter = ' ';
  std::erase_if(letters, [](char32_t letter) { return !IsShowable(letter); });
  std::string plain = Unicode::Encode(letters);
  RemoveColors(plain);
  return WordFilterManager::Replace(plain);
}

bool CanBeShown(const std::string& text) { return std::ranges::all_of(Unicode::Decode(text), &IsShowable); }

std::string ShortName(const std::string& name, size_t room) {
  std::vector<char32_t> letters = Unicode::Decode(OthersText(name));
  letters.erase(letters.begin(), std::ranges::find_if_not(letters, &Unicode::IsWhiteSpace));
  if (letters.empty()) return "Chef";  // as the server calls who has no name yet
  if (letters.size() > room) letters.resize(room);
  while (Unicode::IsWhiteSpace(letters.back())) letters.pop_back();
  return Unicode::Encode(letters);
}
