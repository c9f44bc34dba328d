#pragma once

#include <string>

#include "engine/data/Json.h"
#include "game/data/DataUtils.h"
#include "game/server/account/LOGIN_TYPE.h"

// A text that is kept, with its accessors.
#define LOGIN_TEXT(name)                                            \
  static std::string name() { return DataUtils::GetString(#name); } \
  static void Set##name(const std::string& value) { DataUtils::SetString(#name, value); }

// Who the player is to the game server. Kept with the device, not with the saved game.
class DataLoginUtils {
 public:
  static int SyncUserId() { return DataUtils::GetInt("SyncUserId"); }
  static void SetSyncUserId(int id);
  static int AvatarId() { return DataUtils::GetInt("AvatarId"); }
  static void SetAvatarId(int id) { DataUtils::SetInt("AvatarId", id); }
  static LOGIN_TYPE SyncLoginType() { return static_cast<LOGIN_TYPE>(DataUtils::GetInt("SyncLoginType")); }
  static void SetSyncLoginType(LOGIN_TYPE type) {
    DataUtils::SetInt("SyncLoginType", static_cast<int>(type));
  }
  // Never to be written to any log.
  LOGIN_TEXT(SyncToken)
  LOGIN_TEXT(SyncUserName)
  LOGIN_TEXT(SyncFullName)
  // The social account.
  LOGIN_TEXT(FaceBookId)
  LOGIN_TEXT(FaceBookName)
  LOGIN_TEXT(FaceBookEmail)
  LOGIN_TEXT(FaceBookAvatarUrl)
  LOGIN_TEXT(FaceBookToken)

  // --- how the saved game on this device stands to the server's copy
  LOGIN_TEXT(SyncLastTime)  // of the copy that this one includes; empty if there was none yet
  static int SaveOwner() { return DataUtils::GetInt("SyncSaveOwner"); }  // the account that it belongs to
  static void SetSaveOwner(int userId) { DataUtils::SetInt("SyncSaveOwner", userId); }
  LOGIN_TEXT(SyncStanding)  // DataSyncUtils::GetStanding as the server last heard it
  static int SyncAllDatas() { return DataUtils::GetInt("SyncAllData"); }  // as the last push was answered
  static void SetSyncAllDatas(int all) { DataUtils::SetInt("SyncAllData", all); }
  // 1: the next push sends all of it and replaces the copy.
  static int SyncForceLastDeviceId() { return DataUtils::GetInt("SyncForceLastDeviceId"); }
  static void SetSyncForceLastDeviceId(int force) { DataUtils::SetInt("SyncForceLastDeviceId", force); }

  static std::string PlayerCountry() { return OrElse("country", "United States"); }
  static void SetPlayerCountry(const std::string& name) { DataUtils::SetString("country", name); }
  static std::string PlayerCountryCode() { return OrElse("countryCode", "US"); }
  static void SetPlayerCountryCode(const std::string& code) { DataUtils::SetString("countryCode", code); }
  static std::string PlayerCity() { return DataUtils::GetString("player_city"); }
  static void SetPlayerCity(const std::string& city) { DataUtils::SetString("player_city", city); }
  static std::string PlayerTimeZone() { return DataUtils::GetString("player_time_zone"); }
  static void SetPlayerTimeZone(const std::string& zone) { DataUtils::SetString("player_time_zone", zone); }
  static std::string PlayerTimeOffset() { return DataUtils::GetString("player_time_offset"); }
  static void SetPlayerTimeOffset(const std::string& offset) {
    DataUtils::SetString("player_time_offset", offset);
  }

  // Made on first use, and kept.
  static std::string GetDeviceID();
  static void CreateNewDeviceID();
  static std::string GetUserName();

  // What a login tells of the device and of the balances.
  static Json ClientDataToJson();
  static Json BasicDataToJson();

 private:
  static std::string OrElse(const char* key, const char* otherwise) {
    std::string value = DataUtils::GetString(key);
    return value.empty() ? otherwise : value;
  }
};
