/*
 * Answers questions about the running scene, the device and the player's profile, and checks names
 * and version numbers. The scene and network answers are asked afresh at each call, while the flag
 * for the first visit to the map is used up by reading it.
 */
#include <algorithm>
#include <charconv>
#include <utility>

#include "engine/canvas/Screen.h"
#include "engine/data/Log.h"
#include "engine/data/Unicode.h"
#include "engine/object/Scenes.h"
#include "game/core/SceneName.h"
#include "game/core/device/InternetManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"

static constexpr const char* kNameChosen = "change_name";

// Returns the old flag and clears it in one step, so a second caller gets false until
// SetFirstTimeGoMap.
bool GameUtils::FirstTimeGoMap() { return std::exchange(isFirstTimeGoMap, false); }
bool GameUtils::HasInternet() { return InternetManager::Instance().HasInternet(); }
bool GameUtils::InSceneMap() { return Scenes::Active() == SCENE_NAME::MAP; }
bool GameUtils::InSceneGamePlay() { return Scenes::Active() == SCENE_NAME::GAMEPLAY; }
bool GameUtils::InSceneDownloadData() { return Scenes::Active() == SCENE_NAME::DOWNLOAD_DATA; }
// A 4:3 screen, about 1.33, passes; a 16:9 one, about 1.78, does not.
bool GameUtils::IsScreenIpad() { return Screen::Aspect() < 1.65f; }

std::string GameUtils::RemoveEmoji(const std::string& text) {
  // The keycap sign is a combining mark, neither control nor symbol, so it needs a test of its
  // own; the digit under it stays. The upper bound also removes rare letters beyond the basic
  // plane.
  constexpr char32_t kKeycap = 0x20E3, kFirstBeyondPlainText = 0x10000;
  std::vector<char32_t> characters = Unicode::Decode(text);
  std::erase_if(characters, [](char32_t c) {
    return c >= kFirstBeyondPlainText || c == kKeycap || Unicode::IsControl(c) || Unicode::IsSymbol(c);
  });
  return Unicode::Encode(characters);
}

// Punctuation counts as special: "player_1" is refused for its underscore, "player 1" is not. An
// empty text has none.
bool GameUtils::HasSpecialChars(const std::string& text) {
  std::vector<char32_t> characters = Unicode::Decode(text);
  return std::any_of(characters.begin(), characters.end(), [](char32_t c) {
    return c >= 0x10000 || (!Unicode::IsLetterOrDigit(c) && !Unicode::IsWhiteSpace(c));
  });
}

bool GameUtils::NeedChangeName() {
  return DataLoginUtils::SyncLoginType() != LOGIN_TYPE::FACEBOOK &&
         DataManager::Get().currency.GetInt(kNameChosen) != 1;
}

bool GameUtils::HasKeyRandomAvatar() { return DataUtils::GetInt(KeyRandomAvt) == 1; }
void GameUtils::SetKeyRandomAvatar() { DataUtils::SetInt(KeyRandomAvt, 1); }

// The numbers of "1.20.3"; none when one of the parts is no number.
static std::vector<int> VersionParts(std::string_view text) {
  std::vector<int> parts;
  while (true) {
    std::string_view part = text.substr(0, text.find('.'));
    int number = 0;
    auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
    // The whole part must be digits that fit an int, so "1.2b", "1..2" and "1." all give an empty
    // list.
    if (error != std::errc() || end != part.data() + part.size()) return {};
    parts.push_back(number);
    if (part.size() == text.size()) return parts;
    text.remove_prefix(part.size() + 1);
  }
}

bool GameUtils::IsNeedUpdateVersion(const std::string& oldVersion, const std::string& newVersion) {
  std::vector<int> older = VersionParts(oldVersion), newer = VersionParts(newVersion);
  if (older.empty() || newer.empty()) {
    Log::Error("versions that cannot be compared: \"" + oldVersion + "\" and \"" + newVersion + "\"");
    return false;
  }
  // Vectors compare number by number, so 1.10 is newer than 1.9, which a comparison of texts would
  // get wrong. With equal beginnings the longer one is newer: 1.2.0 beats 1.2.
  return newer > older;
}
