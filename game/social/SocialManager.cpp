/*
 * Holds the checks and small helpers that the team screens share, with no objects of its own. The
 * gates for the feature, the level count and membership decide when APITeamManager is asked for
 * the player's team, and two counters space out the repeated asking. Changes told by the chat go
 * the same way: the team is fetched first, and an event for the screens is fired from the
 * callback.
 */
#include "game/social/SocialManager.h"

#include <algorithm>

#include "engine/data/Unicode.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/events/TeamEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/social/APITeamManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/messages/TipPopupData.h"

namespace Social {

bool SocialManager::IsUnlock() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockTeam); }
bool SocialManager::IsEnoughTotalLevels() {
  return DataManager::Get().common.TotalLevelsPlayed() >= TableGlobal::Get().minimumPlayedLevels;
}
bool SocialManager::IsJoinTeam() { return APITeamManager::myTeamData != nullptr; }

void SocialManager::SetTotalLevelsPlayed() {
  // The sum starts at the number of restaurants and then adds the level of each one. With newest 3
  // and levels 10, 8 and 2 it is 3 + 20 = 23. The floor of 1 makes the first restaurant count even
  // when no newest one is known.
  int newest = std::max(GameUtils::GetNewestRestId(), 1), levels = newest;
  for (int restaurant = newest; restaurant > 0; --restaurant)
    levels += DataManager::Get().GetHotelLevel(restaurant);
  DataSyncUtils::WithoutWin([=] { DataManager::Get().common.SetTotalLevelsPlayed(levels); });
}

void SocialManager::CheckGetMyTeamDataAtStart() {
  if (IsUnlock() && IsEnoughTotalLevels()) APITeamManager::GetMyTeam();
}

void SocialManager::CheckGetMyTeamDataOnMap() {
  // Asks again on each opening of the map until a fetch has set the flag.
  if (!APITeamManager::getMyTeamDataSuccess) CheckGetMyTeamDataAtStart();
}

// True each time that the count has reached its limit.
static bool CountTo(int limit, int& count) {
  // With a limit of 3 the first two calls give false, the third gives true and starts over. A
  // limit of 1 or less gives true on each call.
  if (++count < limit) return false;
  count = 0;
  return true;
}

void SocialManager::CheckResetListTeamData() {
  static int ResetDataCount = 0;
  if (IsUnlock() && CountTo(TableGlobal::Get().resetCachedTeamDataThreshHold, ResetDataCount))
    APITeamManager::ResetListSuggestTeam();
}

void SocialManager::CheckRefreshMyTeam() {
  static int winCount = 0;
  // CountTo stands last because it changes the count: calls made while the player has no team do
  // not bring the next refresh nearer. The count lives in memory only and begins at 0 with each
  // start of the game.
  if (IsUnlock() && IsEnoughTotalLevels() && IsJoinTeam() &&
      CountTo(TableGlobal::Get().refreshMyTeamDataThreshHold, winCount))
    APITeamManager::GetMyTeam();
}

bool SocialManager::IsValidSpecialCharacter(char32_t character) {
  static constexpr std::u32string_view kAllowed = U"`~'<>,?-_.:;";
  return kAllowed.find(character) != kAllowed.npos;
}

bool SocialManager::IsInvalidCharacter(char32_t character) {
  // Letters beyond the first plane are two characters to the server, and neither of them a letter.
  return character >= 0x10000 || !(Unicode::IsLetterOrDigit(character) ||
                                   IsValidSpecialCharacter(character) || Unicode::IsWhiteSpace(character));
}

bool SocialManager::HasSpecialChars(const std::string& text) {
  return std::ranges::any_of(Unicode::Decode(text), IsInvalidCharacter);
}

int SocialManager::ParseLastOnlineTime(const std::string& time) {
  // Begins as the present, so that it holds a usable time even if parsing writes nothing to it.
  DateTime then = DateTime::Now();
  DateTimeUtils::TryParseExact(time, then);
  return TimeUtils::GetStableServerTime().SecondsSince(then);
}

void SocialManager::SetLastOnlineStatus(const std::string& time, Text* txtOnlineStatus) {
  constexpr int kHour = 3600, kDay = 24 * kHour, kRecently = 360;
  int seconds = ParseLastOnlineTime(time);
  auto show = [&](const char* key, int amount) {
    I18nExtension::SetTextI18n(txtOnlineStatus, key, {{"TIME", std::to_string(amount)}});
  };
  // Tested from the largest unit down, and whole division drops the rest: 90000 seconds show 1
  // day, 7300 show 2 hours, 360 show 6 minutes. Anything below 360, negative values included,
  // counts as recently.
  if (seconds >= kDay) return show("Social/txt_online_status_day_ago", seconds / kDay);
  if (seconds >= kHour) return show("Social/txt_online_status_hour_ago", seconds / kHour);
  if (seconds >= kRecently) return show("Social/txt_online_status_min_ago", seconds / 60);
  I18nExtension::SetTextI18n(txtOnlineStatus, "Social/txt_online_status_recently");
}

void SocialManager::ShowErrorNotice(const std::string& i2KeyMessage, float flyDuration) {
  UIUtils::ShowTipPopup({.message = i2KeyMessage, .positionY = -100}, flyDuration);
}

void SocialManager::ShowRefusal(const std::string& i2KeyMessage) {
  if (Failure::lastCause == Failure::Refused) ShowErrorNotice(i2KeyMessage);
}

const TeamMemberData* SocialManager::GetMeData(const std::vector<TeamMemberData>& members) {
  // The result points into the caller's vector, so it holds only while that vector lives and is
  // not changed. It is null when the player is not among the members.
  auto me = std::ranges::find(members, DataLoginUtils::SyncUserId(), &TeamMemberData::player_id);
  return me == members.end() ? nullptr : &*me;
}

bool SocialManager::CanLetIn(const TeamInfoData& team) {
  const TeamMemberData* me = GetMeData(team.member_info);
  // Roles are compared by number: EDITOR is 888 and OWNER 999, so both pass and MEMBER, which is
  // 1, does not. A new role needs a number that fits this order.
  return me && me->role >= TeamMemberRole::EDITOR && team.team_info.type == TeamType::Private;
}

void SocialManager::FireEventOnTeamMemberChanged(bool isChangeMember) {
  // Fired from the callback and not at once, so that listeners do not read the team before the
  // fetch has come back.
  APITeamManager::GetMyTeam([] { EventManager::Fire(OnTeamMemberChangeEvent{}); }, {}, isChangeMember);
}

void SocialManager::OnTeamMemberSendHeart(bool isChangeMember) {
  APITeamManager::GetMyTeam([] { EventManager::Fire(OnSendHeartEvent{}); }, {}, isChangeMember);
}

void SocialManager::OnTeamMemberChangeRole(bool isChangeMember) {
  APITeamManager::GetMyTeam([] { EventManager::Fire(OnChangRoleEvent{true}); }, {}, isChangeMember);
}

}  // namespace Social
