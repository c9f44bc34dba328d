#pragma once

#include <string>
#include <string_view>

#include "engine/data/SettingsStore.h"

class DataItemBase;
class Json;

// The saved values as login and sync see them, and the saved items' reports to the sync journal.
class DataUtils {
 public:
  static void SetInt(std::string_view key, int value) { SettingsStore::SetInt(key, value); }
  static void SetFloat(std::string_view key, float value) { SettingsStore::SetFloat(key, value); }
  static void SetString(std::string_view key, std::string value) {
    SettingsStore::SetString(key, std::move(value));
  }
  static int GetInt(std::string_view key, int otherwise = 0) { return SettingsStore::GetInt(key, otherwise); }
  static float GetFloat(std::string_view key, float otherwise = 0) {
    return SettingsStore::GetFloat(key, otherwise);
  }
  static std::string GetString(std::string_view key, std::string_view otherwise = "") {
    return SettingsStore::GetString(key, otherwise);
  }
  static bool HasKey(std::string_view key) { return SettingsStore::Has(key); }
  // Both reach the disk with the frame, together with whatever is written in place of what they delete.
  static void DeleteKey(std::string_view key) { SettingsStore::Delete(key); }
  static void DeleteAll() { SettingsStore::DeleteAll(); }
  // Saves at once and waits for the disk. It cuts the frame's transaction in two: call it last.
  static void ForceSave() { SettingsStore::Flush(); }

  static void SetIntSync(const DataItemBase& item, std::string_view key, int value);
  static void SetFloatSync(const DataItemBase& item, std::string_view key, float value);
  static void SetStringSync(const DataItemBase& item, std::string_view key, const std::string& value);
  static void SetObjectSync(const DataItemBase& item, std::string_view key, const Json& value);
  static void DeleteIntSync(const DataItemBase& item, std::string_view key);
  static void DeleteFloatSync(const DataItemBase& item, std::string_view key);
  static void DeleteStringSync(const DataItemBase& item, std::string_view key);
  static void AddDeletedKey(const std::string& category, std::string_view key);
};
