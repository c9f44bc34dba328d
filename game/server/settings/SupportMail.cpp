/*
 * Writes letters to the support as mailto links. Both public methods collect facts about player,
 * progress and device into one text, and Open puts it between two rules of dashes, below the
 * introduction and room to write. The device then opens the link, so sending is left to the
 * player.
 */
#include "game/server/settings/SupportMail.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"

// Where it goes. A release is built with its publisher's.
#ifndef SUPPORT_ADDRESS
#define SUPPORT_ADDRESS "support@example.com"
#endif

static constexpr int Build_Version = 103030;

// Leaves room for the player's own words, above what the support has to know.
static void Open(const std::string& subject, std::string body, size_t ruleAbove, const std::string& facts,
                 size_t ruleBelow) {
  // The first of these breaks ends the introduction's last line; the others leave the empty lines
  // to write in.
  for (int i = 0; i < 10; ++i) body += " \n";
  const std::string& game = Device::Info().productName;
  body += fmt::format("{}\nPlease keep this user information:\n{}\n[GAME]: {}\n{}\n\n\n\n\n",
                      std::string(ruleAbove, '-'), facts, game, std::string(ruleBelow, '-'));
  // Subject and body are escaped because a blank, a line break or an & in them would otherwise
  // break the link. The game's name ends the subject: "Feedback Rate" for a game called "Farm"
  // gives "Feedback Rate Farm".
  Device::OpenUrl("mailto:" SUPPORT_ADDRESS "?subject=" + Http::Escape(subject + " " + game) +
                  "&body=" + Http::Escape(body));
}

// The level is the one reached in the current rest, so both come from the same number. The values
// must stay in the order of the labels, as the format fills its places by position.
void SupportMail::Write(const std::string& subject, const std::string& introduction) {
  int rest = GamePlay::Whereabouts::currentRes;
  const DeviceInfo& device = Device::Info();
  std::string facts = fmt::format(
      "[UserID]: {}\n[User]: {}\n[Current_Rest]: {}\n[Current_Level]: {}\n[Version]: {}\n[Build_Code]: {}\n"
      "[Platform]: {}\n[OS]: {}\n[DeviceID]: {}",
      DataLoginUtils::SyncUserId(), GameAnalytics::GetUserType(), rest, DataManager::Get().GetLevel(rest),
      device.appVersion, Build_Version, device.platform, device.os, DataLoginUtils::GetDeviceID());
  Open(subject, introduction, 62, facts, 65);
}

// Differs from Write in its labels, and in giving the player's two names beside the id. The
// introduction is a translated text, and the rules are 81 and 82 dashes long instead of 62 and 65.
void SupportMail::WriteInsteadOfRating() {
  int rest = GamePlay::Whereabouts::currentRes;
  const DeviceInfo& device = Device::Info();
  std::string facts = fmt::format(
      "[UserID: ]{} -- {} -- {}\n[User: ]{}\n[Current Rest: ]{}\n[Current Level: ]{}\n[Version: ]{}\n"
      "[Build code: ]{}\n[Platform: ]{} Version {}\n[DeviceID: ] {}",
      DataLoginUtils::SyncUserId(), DataLoginUtils::SyncUserName(), DataLoginUtils::FaceBookName(),
      GameAnalytics::GetUserType(), rest, DataManager::Get().GetLevel(rest), device.appVersion, Build_Version,
      device.platform, device.os, DataLoginUtils::GetDeviceID());
  Open("Feedback Rate", I18nExtension::GetTextI18n("content_email_rate") + "\n", 81, facts, 82);
}
