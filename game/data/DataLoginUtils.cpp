#include "game/data/DataLoginUtils.h"

#include "engine/data/Cipher.h"
#include "engine/device/Device.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"

void DataLoginUtils::SetSyncUserId(int id) {
  DataUtils::SetInt("SyncUserId", id);
  GameAnalytics::SetAllUserProperty("SERVER_USER_ID", std::to_string(id));
}

std::string DataLoginUtils::GetDeviceID() {
  if (DataUtils::GetString("SyncDeviceId").empty()) {
    // Some devices have no number of their own, and all say the same.
    const std::string& own = Device::Info().id;
    if (own.empty() || own == "Default" || own == "=" || own == "AndroidDefault")
      CreateNewDeviceID();
    else
      DataUtils::SetString("SyncDeviceId", own);
  }
  return DataUtils::GetString("SyncDeviceId");
}

void DataLoginUtils::CreateNewDeviceID() {
  std::string id = Device::Info().platform;
  std::string bytes = Cipher::RandomBytes(16);
  bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
  bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
  for (size_t i = 0; i < bytes.size(); ++i) {
    if (i == 4 || i == 6 || i == 8 || i == 10) id += '-';
    id += "0123456789abcdef"[static_cast<unsigned char>(bytes[i]) >> 4];
    id += "0123456789abcdef"[bytes[i] & 15];
  }
  DataUtils::SetString("SyncDeviceId", id);
}

std::string DataLoginUtils::GetUserName() {
  return SyncLoginType() == LOGIN_TYPE::FACEBOOK ? FaceBookId() : GetDeviceID();
}

Json DataLoginUtils::ClientDataToJson() {
  const DeviceInfo& device = Device::Info();
  return Json::Map{{"language", NameOf(device.language)},
                   {"os", device.os},
                   {"onesignal_token", DataUtils::GetString("onesignal_token")},
                   {"onesignal_user_id", DataUtils::GetString("onesignal_user_id")},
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
  for (const MapData& row : RestDataManager::GetListMapData())
    data["coin_" + std::to_string(row.rest_id)] = CurrencyManager::GetCoin(row.rest_id);
  return data;
}
