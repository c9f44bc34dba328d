#include "game/core/FloatUtils.h"

#include <charconv>
#include <string>

#include "engine/data/Reals.h"

std::string FloatUtils::GetExactFormat(float number) {
  char text[64];
  return std::string(text, std::to_chars(text, text + sizeof(text), number).ptr);
}

// Takes a mark from either end; true if it was there.
static bool Strip(std::string& text, char mark) {
  if (text.empty() || (text.front() != mark && text.back() != mark)) return false;
  text.erase(text.front() == mark ? 0 : text.size() - 1, 1);
  return true;
}

bool FloatUtils::TryParseExact(std::string_view given, float& number) {
  number = 0;
  std::string text;
  for (char character : given)
    if (character != ',' && character != ' ' && (character < 9 || character > 13)) text += character;
  bool isNegative = text.starts_with('(') && text.ends_with(')');
  if (isNegative)
    text = text.substr(1, text.size() - 2);
  else
    isNegative = Strip(text, '-');
  if (!isNegative) Strip(text, '+');
  float value = 0;
  if (!ReadReal(text, value)) return false;
  number = isNegative ? -value : value;
  return true;
}
