/*
 * Gives typed access to single values in DataUtils and holds no state of its own, so a getter
 * reads what is stored at that moment. The key strings are the storage format: with another key, a
 * value already saved is no longer found. The login keys and the two country keys are also spelled
 * out in the ignore list of DataSyncUtils, and have to be changed in both places.
 */
#pragma once

#include <string>

#include "game/data/DataUtils.h"
#include "game/server/LOGIN_TYPE.h"

// Who the player is to the game server. Kept with the device, not with the saved game.
class DataLoginUtils {
 public:
  static int SyncUserId() { return DataUtils::GetInt("SyncUserId"); }
  static void SetSyncUserId(int id);
  static int AvatarId() { return DataUtils::GetInt("AvatarId"); }
  static void SetAvatarId(int id) { DataUtils::SetInt("AvatarId", id); }
  // Stored as a plain number and cast back without a check, so the numbers of LOGIN_TYPE must keep
  // their meaning.
  static LOGIN_TYPE SyncLoginType() { return static_cast<LOGIN_TYPE>(DataUtils::GetInt("SyncLoginType")); }
  static void SetSyncLoginType(LOGIN_TYPE type) {
    DataUtils::SetInt("SyncLoginType", static_cast<int>(type));
  }
  static std::string SyncFullName() { return DataUtils::GetString("SyncFullName"); }
  static void SetSyncFullName(const std::string& name) { DataUtils::SetString("SyncFullName", name); }
  // APIHandler sends this as the "token" header.
  static std::string SyncToken() { return DataUtils::GetString("SyncToken"); }
  static void SetSyncToken(const std::string& token) { DataUtils::SetString("SyncToken", token); }
  static std::string FaceBookId() { return DataUtils::GetString("FaceBookId"); }

  // Country and country code fall back separately: if only the name is saved, the code is still
  // "US".
  static std::string PlayerCountry() { return OrElse("country", "United States"); }
  static void SetPlayerCountry(const std::string& name) { DataUtils::SetString("country", name); }
  static std::string PlayerCountryCode() { return OrElse("countryCode", "US"); }
  static void SetPlayerCountryCode(const std::string& code) { DataUtils::SetString("countryCode", code); }
  // City, time zone and offset have no fallback, so callers get them just as stored.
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
  // Replaces an id that is already there; GetDeviceID calls it only when none is stored.
  static void CreateNewDeviceID();
  // The Facebook id for a Facebook login, otherwise the device id, which is made here if there is
  // none yet.
  static std::string GetUserName();

 private:
  // An empty saved value counts as none. The fallback is only returned, not saved.
  static std::string OrElse(const char* key, const char* otherwise) {
    std::string value = DataUtils::GetString(key);
    return value.empty() ? otherwise : value;
  }
};
