/*
 * Filters typed text character by character, and checks whole texts against the same rule for
 * special characters.
 */
#include "game/server/settings/PlayerText.h"

#include <algorithm>

#include "engine/canvas/InputField.h"
#include "engine/data/Unicode.h"
#include "game/data/GameUtils.h"

std::string PlayerText::Clean(const std::string& typed) {
  std::vector<char32_t> characters = Unicode::Decode(typed);
  std::erase_if(characters, [](char32_t c) { return GameUtils::HasSpecialChars(Unicode::Encode({c})); });
  return Unicode::Encode(characters);
}

// Both bounds are included. Three blanks fail even with a minimum of 3, as one letter or digit is
// required.
bool PlayerText::IsValid(const std::string& text, int minLength, int maxLength) {
  int length = InputField::LengthOf(text);
  if (std::ranges::none_of(Unicode::Decode(text), &Unicode::IsLetterOrDigit)) return false;
  return length >= minLength && length <= maxLength && !GameUtils::HasSpecialChars(text);
}
