/*
 * Opens a mail to support through a mailto link, with the subject and body filled in. The body
 * starts with the given introduction and room to write, followed by a block of facts about the
 * player, the game and the device between two dashed lines.
 */
#include "game/server/SupportMail.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/core/device/GameAnalytics.h"
#include "game/data/DataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/server/DataLoginUtils.h"

// Where it goes. A release is built with its publisher's.
#ifndef SUPPORT_ADDRESS
#define SUPPORT_ADDRESS "support@example.com"
#endif

// Set by hand and printed as Build_Code; it does not follow the app version, which is printed on
// its own line.
static constexpr int Build_Version = 103030;

void SupportMail::Write(const std::string& subject, const std::string& introduction) {
  std::string room, line(62, '-');
  // Ten blank lines in which the player can write, above the dashed line.
  for (int i = 0; i < 10; ++i) room += " \n";
  int rest = GamePlay::GamePlayManager::currentRes;
  const DeviceInfo& device = Device::Info();
  std::string body =
      introduction + room + line +
      "\nPlease keep this user information:" + fmt::format("\n[UserID]: {}", DataLoginUtils::SyncUserId()) +
      fmt::format("\n[User]: {}", GameAnalytics::GetUserType()) + fmt::format("\n[Current_Rest]: {}", rest) +
      fmt::format("\n[Current_Level]: {}", DataManager::Get().GetLevel(rest)) +
      fmt::format("\n[Version]: {}", device.appVersion) + fmt::format("\n[Build_Code]: {}", Build_Version) +
      fmt::format("\n[Platform]: {}", device.platform) + fmt::format("\n[OS]: {}", device.os) +
      fmt::format("\n[DeviceID]: {}", DataLoginUtils::GetDeviceID()) +
      fmt::format("\n[GAME]: {}", device.productName) + "\n" + line + "\n\n\n\n\n";
  // Subject and body are escaped because a raw "&" would end the field and line breaks are not
  // allowed in a link. The address is joined to the text at compile time, so SUPPORT_ADDRESS must
  // be a string literal.
  Device::OpenUrl("mailto:" SUPPORT_ADDRESS "?subject=" + Http::Escape(subject + " " + device.productName) +
                  "&body=" + Http::Escape(body));
}
