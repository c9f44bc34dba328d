#include "game/data/SavedText.h"

#include "engine/data/Cipher.h"

void KeepUnreadable(const std::string& key, const std::string& text) {
  // Named after the text too: one that is read again and again is kept once, and a later one does not take
  // its place.
  StoredSettingsManager::SetString("unreadable_" + key + "_" + Cipher::Md5Hex(text).substr(0, 8), text);
}

std::vector<int> ReadNumbers(const std::string& text) {
  return ReadGiven<std::vector<int>>(text, "not a list of numbers : ");
}

std::string AppendNumber(const std::string& text, int number) {
  std::vector<int> numbers = ReadNumbers(text);
  numbers.push_back(number);
  return ToJson(numbers).Write();
}
