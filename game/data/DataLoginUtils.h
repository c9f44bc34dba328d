#pragma once

#include <string>

#include "engine/data/Json.h"
#include "game/core/OfDevice.h"
#include "game/data/DataUtils.h"

enum class LOGIN_TYPE { DEVICE, FACEBOOK };

// A value that is kept, with its accessors.
#define LOGIN_TEXT(name)                                                                  \
  static std::string name() { return DataUtils::GetString(#name); }                       \
  static void Set##name(const std::string& value) { DataUtils::SetString(#name, value); } \
  OF_DEVICE(#name);
#define LOGIN_INT(name, key)                                          \
  static int name() { return DataUtils::GetInt(key); }                \
  static void Set##name(int value) { DataUtils::SetInt(key, value); } \
  OF_DEVICE(key);

// Who the player is to the game server. Kept with the device, not with the saved game.
class DataLoginUtils {
 public:
  static int SyncUserId() { return DataUtils::GetInt(USER_ID); }
  static void SetSyncUserId(int id);
  static LOGIN_TYPE SyncLoginType() { return static_cast<LOGIN_TYPE>(DataUtils::GetInt(LOGIN_KIND)); }
  static void SetSyncLoginType(LOGIN_TYPE type) { DataUtils::SetInt(LOGIN_KIND, static_cast<int>(type)); }
  LOGIN_INT(AvatarId, "AvatarId")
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
  LOGIN_TEXT(SyncStanding)                // DataSyncUtils::GetStanding as the server last heard it
  LOGIN_INT(SyncAllDatas, "SyncAllData")  // as the last push was answered
  // 1: the next push sends all of it and replaces the copy.
  LOGIN_INT(SyncForceLastDeviceId, "SyncForceLastDeviceId")

  static std::string PlayerCountry() { return OrElse(COUNTRY, "United States"); }
  static void SetPlayerCountry(const std::string& name) { DataUtils::SetString(COUNTRY, name); }
  static std::string PlayerCountryCode() { return OrElse(COUNTRY_CODE, "US"); }
  static void SetPlayerCountryCode(const std::string& code) { DataUtils::SetString(COUNTRY_CODE, code); }
  static std::string PlayerCity() { return DataUtils::GetString(CITY); }
  static void SetPlayerCity(const std::string& city) { DataUtils::SetString(CITY, city); }
  static std::string PlayerTimeZone() { return DataUtils::GetString(TIME_ZONE); }
  static void SetPlayerTimeZone(const std::string& zone) { DataUtils::SetString(TIME_ZONE, zone); }
  static std::string PlayerTimeOffset() { return DataUtils::GetString(TIME_OFFSET); }
  static void SetPlayerTimeOffset(const std::string& offset) { DataUtils::SetString(TIME_OFFSET, offset); }

  // Made on first use, and kept.
  static std::string GetDeviceID();
  static void CreateNewDeviceID();
  static std::string GetUserName();

  // What a login tells of the device and of the balances.
  static Json ClientDataToJson();
  static Json BasicDataToJson();

 private:
  static constexpr const char *USER_ID = "SyncUserId", *LOGIN_KIND = "SyncLoginType", *COUNTRY = "country",
                              *COUNTRY_CODE = "countryCode";
  OF_DEVICE(USER_ID, LOGIN_KIND, COUNTRY, COUNTRY_CODE);
  static constexpr const char *CITY = "player_city", *TIME_ZONE = "player_time_zone",
                              *TIME_OFFSET = "player_time_offset";
  OF_DEVICE_UNTIL_SIGN_OUT(CITY, TIME_ZONE, TIME_OFFSET);

  static std::string OrElse(const char* key, const char* otherwise) {
    std::string value = DataUtils::GetString(key);
    return value.empty() ? otherwise : value;
  }
};
