#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "game/data/StoredSettingsManager.h"

// Reads a text that came from elsewhere. What cannot be read counts as nothing and is logged.
template <class T>
T ReadGiven(const std::string& text, std::string_view complaint, bool* failed = nullptr) {
  if (text.empty()) return T{};
  try {
    return FromJson<T>(std::string_view(text));
  } catch (const std::exception& error) {
    Log::Error(std::string(complaint) + error.what());
    if (failed) *failed = true;
    return T{};
  }
}

// Reads what is saved under a key. What cannot be read is kept aside, and what was there at the start of the
// last run takes its place.
template <class T>
T ReadSaved(const std::string& key, std::string_view complaint) {
  std::string text = StoredSettingsManager::GetString(key);
  bool failed = false;
  T value = ReadGiven<T>(text, complaint, &failed);
  if (!failed) return value;
  SettingsStore::KeepUnreadable(key, text);
  text = SettingsStore::Older(key);
  value = ReadGiven<T>(text, complaint, &(failed = false));
  if (!failed) StoredSettingsManager::SetString(key, text);
  return value;
}

// A text that holds a list of numbers. One that holds something else counts as an empty list.
std::vector<int> ReadNumbers(const std::string& text);
// The text of the list with one more number.
std::string AppendNumber(const std::string& text, int number);
