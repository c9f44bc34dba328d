/*
 * Hands each read and write straight on to SettingsStore and keeps nothing itself, so values set
 * here are the store's own.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/data/SettingsStore.h"

// The saved values by their plain keys, as the saved items read and write them.
class StoredSettingsManager {
 public:
  static int GetInt(std::string_view key, int otherwise = 0) { return SettingsStore::GetInt(key, otherwise); }
  static float GetFloat(std::string_view key, float otherwise = 0) {
    return SettingsStore::GetFloat(key, otherwise);
  }
  // Returns a string of its own, not a view into the store.
  static std::string GetString(std::string_view key, std::string_view otherwise = "") {
    return SettingsStore::GetString(key, otherwise);
  }
  static void SetInt(std::string_view key, int value) { SettingsStore::SetInt(key, value); }
  static void SetFloat(std::string_view key, float value) { SettingsStore::SetFloat(key, value); }
  // Taken by value and moved on, so a temporary is not copied again.
  static void SetString(std::string_view key, std::string value) {
    SettingsStore::SetString(key, std::move(value));
  }
};
