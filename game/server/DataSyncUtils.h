#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

// Notes which saved values have changed since the server last heard of them. A category is one value map of a
// saved item, such as "cr_i". Sending the notes, and taking over a server's copy, are still to be built.
class DataSyncUtils {
 public:
  static void AddChangedKey(const std::string& cateId, const std::string& k, Json v);
  static void AddDeletedKey(const std::string& cateId, const std::string& k);
  // The whole category is sent next time; what was noted of it no longer matters.
  static void AddCategoryForceSet(const std::string& category);
  static void AddKeysCategoryForceSetCheckDuplicate(const std::vector<std::string>& categories);

  // {category: {"ch": {key: value}, "del": [key]}}
  static const Json& SyncDatas() { return dictDataSync; }
  static const std::vector<std::string>& GetListCategoryForceSet();
  static bool IsNeedSync();
  static void ClearSyncDatas();
  static void ClearCategoryForceSet();

  // Forgets the player: every saved value goes, but for those of the device, the login and the consent.
  static void DeleteAllKeyWithIgnore();

 private:
  static bool IsIgnored(std::string_view category, std::string_view key);
  static void SaveCategoryForceSet();

  static inline Json dictDataSync = Json::MakeMap();
  static inline std::vector<std::string> listCategoryForceSet;
  static inline bool isForceSetLoaded = false;
};
