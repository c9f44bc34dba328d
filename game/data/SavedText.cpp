/*
 * Reads number lists kept as text, and appends by parsing, extending and writing the whole list
 * anew.
 */
#include "game/data/SavedText.h"

std::vector<int> ReadNumbers(const std::string& text) {
  return ReadGiven<std::vector<int>>(text, "not a list of numbers : ");
}

std::string AppendNumber(const std::string& text, int number) {
  std::vector<int> numbers = ReadNumbers(text);
  numbers.push_back(number);
  return ToJson(numbers).Write();
}
