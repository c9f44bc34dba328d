/*
 * Masks and tidies a message in four passes over its decoded characters. Init fills the shared set
 * of bad words from the files of one folder and must run before Replace can find any of them.
 * Replace decodes the text once, lets each pass change the characters in place and encodes the
 * result. Working on whole characters instead of bytes keeps accented letters in one piece.
 */
#include "game/core/text/WordFilterManager.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <vector>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Unicode.h"

namespace {

using Characters = std::vector<char32_t>;

// Held in lower case, so a word must be lowered before it is looked up.
std::set<Characters> badWords;

Characters ToLower(Characters text) {
  std::transform(text.begin(), text.end(), text.begin(), &Unicode::ToLower);
  return text;
}

bool EndsWord(char32_t character) { return Unicode::IsWhiteSpace(character); }

// Letters and digits, without the marks around them.
void HideBadWords(Characters& text) {
  for (auto at = text.begin(); at != text.end();) {
    at = std::find_if(at, text.end(), &Unicode::IsLetterOrDigit);
    auto end = std::find_if_not(at, text.end(), &Unicode::IsLetterOrDigit);
    // Whole runs are compared, so a bad word inside a longer one is left. Marks at the end of the
    // text give an empty run, which Init never stores.
    if (badWords.contains(ToLower(Characters(at, end)))) std::fill(at, end, U'*');
    at = end;
  }
}

// "name.com", "www.name.vn/x"; not "2.5" or "Hi.How": an ending is a known one.
bool IsAddress(const Characters& word) {
  std::string text = Unicode::Encode(ToLower(word));
  if (text.starts_with("http://") || text.starts_with("https://") || text.starts_with("www.")) return true;
  // The path goes first, so that "name.com/a.b" is judged by "com" and not by "b".
  text = text.substr(0, text.find('/'));
  size_t dot = text.rfind('.');
  static const std::set<std::string> kEndings = {"com", "net", "org", "info", "biz", "vn",
                                                 "io",  "co",  "me",  "xyz",  "gg"};
  // A dot at the very start has no name before it, so ".com" is not an address.
  return dot != text.npos && dot > 0 && kEndings.contains(text.substr(dot + 1));
}

void HideAddresses(Characters& text) {
  for (auto at = text.begin(); at != text.end();) {
    at = std::find_if_not(at, text.end(), &EndsWord);
    auto end = std::find_if(at, text.end(), &EndsWord);
    if (IsAddress(Characters(at, end))) std::fill(at, end, U'*');
    at = end;
  }
}

// A message that is mostly capitals is written small.
void LowerShouting(Characters& text) {
  constexpr int kFewLetters = 6;
  auto letters = std::count_if(text.begin(), text.end(), &Unicode::IsLetterOrDigit);
  auto capitals = std::count_if(text.begin(), text.end(), &Unicode::IsUpper);
  // More than seven in ten must be capitals: 8 of 10 are lowered, 7 of 10 are not. Digits count
  // among the letters.
  if (letters >= kFewLetters && capitals * 10 > letters * 7) text = ToLower(std::move(text));
}

void ShortenPunctuation(Characters& text) {
  constexpr int kMost = 3;
  Characters kept;
  int row = 0;
  for (char32_t character : text) {
    bool isMark =
        character < 0x80 && !Unicode::IsLetterOrDigit(character) && !EndsWord(character) && character != '*';
    // Different marks share one row, so "?!?!" becomes "?!?". Stars are left out of the count, or
    // masks longer than three would be cut short.
    row = isMark ? row + 1 : 0;
    if (row <= kMost) kept.push_back(character);
  }
  text = std::move(kept);
}

}  // namespace

void WordFilterManager::Init() {
  // With the error code a folder that cannot be opened gives no entries instead of throwing.
  std::error_code error;
  for (const auto& entry :
       std::filesystem::directory_iterator(App::Settings().content + "/word_filter", error)) {
    Characters list = Unicode::Decode(Files::Read(entry.path().string()).value_or(""));
    for (auto at = list.begin(); at != list.end();) {
      at = std::find_if_not(at, list.end(), &EndsWord);
      auto end = std::find_if(at, list.end(), &EndsWord);
      if (at != end) badWords.insert(ToLower(Characters(at, end)));
      at = end;
    }
  }
}

std::string WordFilterManager::Replace(const std::string& text) {
  Characters characters = Unicode::Decode(text);
  // Addresses come before words, because a masked ending would no longer be known as one. Shouting
  // is judged after both, so masked letters do not count towards it.
  HideAddresses(characters);
  HideBadWords(characters);
  LowerShouting(characters);
  ShortenPunctuation(characters);
  return Unicode::Encode(characters);
}
