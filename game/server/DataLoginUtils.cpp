/*
 * Makes the device id and derives the user name from it or from the Facebook id.
 */
#include "game/server/DataLoginUtils.h"

#include "engine/data/Cipher.h"
#include "game/core/GameAnalytics.h"

// Analytics is told in the same step, so both hold the same id.
void DataLoginUtils::SetSyncUserId(int id) {
  DataUtils::SetInt("SyncUserId", id);
  GameAnalytics::SetAllUserProperty("SERVER_USER_ID", std::to_string(id));
}

std::string DataLoginUtils::GetDeviceID() {
  if (DataUtils::GetString("SyncDeviceId").empty()) CreateNewDeviceID();
  return DataUtils::GetString("SyncDeviceId");
}

void DataLoginUtils::CreateNewDeviceID() {
  std::string id = "Linux";
  std::string bytes = Cipher::RandomBytes(16);
  // Marks the bytes as a version 4 UUID: a byte 6 of 0x9c becomes 0x4c, and a byte 8 of 0xff
  // becomes 0xbf.
  bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
  bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
  for (size_t i = 0; i < bytes.size(); ++i) {
    if (i == 4 || i == 6 || i == 8 || i == 10) id += '-';
    // The cast matters where char is signed: a byte from 0x80 up would otherwise give a negative
    // index.
    id += "0123456789abcdef"[static_cast<unsigned char>(bytes[i]) >> 4];
    id += "0123456789abcdef"[bytes[i] & 15];
  }
  DataUtils::SetString("SyncDeviceId", id);
}

std::string DataLoginUtils::GetUserName() {
  return SyncLoginType() == LOGIN_TYPE::FACEBOOK ? FaceBookId() : GetDeviceID();
}
