/*
 * Keeps the device's id and the details of the login in saved settings, and packs them into JSON.
 * The id is settled on the first request and reused afterwards. GetUserName chooses between it and
 * the Facebook id by the login type, while the two JSON builders gather device facts and balances.
 */
#include "game/data/DataLoginUtils.h"

#include "engine/data/Cipher.h"
#include "engine/device/Device.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"

void DataLoginUtils::SetSyncUserId(int id) {
  DataUtils::SetInt(USER_ID, id);
  GameAnalytics::SetAllUserProperty("SERVER_USER_ID", std::to_string(id));
}

static constexpr const char* kDeviceId = "SyncDeviceId";
OF_DEVICE_UNTIL_SIGN_OUT(kDeviceId);

std::string DataLoginUtils::GetDeviceID() {
  if (DataUtils::GetString(kDeviceId).empty()) {
    // Some devices have no number of their own, and all say the same.
    const std::string& own = Device::Info().id;
    if (own.empty() || own == "Default" || own == "=" || own == "AndroidDefault")
      CreateNewDeviceID();
    else
      DataUtils::SetString(kDeviceId, own);
  }
  // Read back from the settings, since either branch above has just stored it there.
  return DataUtils::GetString(kDeviceId);
}

// Replaces a stored id without asking. The result is the platform's name, directly followed by a
// random UUID.
void DataLoginUtils::CreateNewDeviceID() {
  std::string id = Device::Info().platform;
  std::string bytes = Cipher::RandomBytes(16);
  // The marks of a version 4 UUID: 0xAB in byte 6 becomes 0x4B, and 0xFF in byte 8 becomes 0xBF.
  bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
  bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
  for (size_t i = 0; i < bytes.size(); ++i) {
    if (i == 4 || i == 6 || i == 8 || i == 10) id += '-';
    // The cast matters: a negative char would shift to a negative index.
    id += "0123456789abcdef"[static_cast<unsigned char>(bytes[i]) >> 4];
    id += "0123456789abcdef"[bytes[i] & 15];
  }
  DataUtils::SetString(kDeviceId, id);
}

std::string DataLoginUtils::GetUserName() {
  return SyncLoginType() == LOGIN_TYPE::FACEBOOK ? FaceBookId() : GetDeviceID();
}

static constexpr const char *kPushToken = "onesignal_token", *kPushUser = "onesignal_user_id";
OF_DEVICE(kPushToken, kPushUser);

Json DataLoginUtils::ClientDataToJson() {
  const DeviceInfo& device = Device::Info();
  return Json::Map{{"language", NameOf(device.language)},
                   {"os", device.os},
                   {"onesignal_token", DataUtils::GetString(kPushToken)},
                   {"onesignal_user_id", DataUtils::GetString(kPushUser)},
                   {"device_name", GameUtils::RemoveEmoji(device.name)},
                   {"app_version", device.appVersion},
                   {"country", PlayerCountry()},
                   {"city", PlayerCity()},
                   {"time_zone", PlayerTimeZone()},
                   {"offset", PlayerTimeOffset()},
                   {"email", FaceBookEmail()}};
}

Json DataLoginUtils::BasicDataToJson() {
  Json data = Json::Map{{"pg", CurrencyManager::GetGem()}, {"last_time_sync", SyncLastTime()}};
  // One entry for each map row, so restaurant 5 adds "coin_5".
  for (const MapData& row : RestDataManager::GetListMapData())
    data["coin_" + std::to_string(row.rest_id)] = CurrencyManager::GetCoin(row.rest_id);
  return data;
}
