/*
 * Fills one row of a list with a player or a team, plus place and score. Each part of the row is
 * optional and is set only if it is there. ShowPlayer and ShowTeam note the id, then fill in what
 * the resource managers know at that moment; OnCreate subscribes to news and fills once more.
 */
#include "game/social/PersonRow.h"

#include "game/core/EventManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/OthersText.h"
#include "game/social/TeamResourceManager.h"
#include "game/social/UserResourceManager.h"
#include "game/tester/CheatManager.h"

COMPONENT(PersonRow);

void PersonRow::OnCreate() {
  EventManager::Subscribe(this, &PersonRow::OnMembers);
  EventManager::Subscribe(this, &PersonRow::OnMyProfile);
  EventManager::Subscribe(this, &PersonRow::OnTeams);
  // A row may have been given somebody before it was first shown, and missed the profile.
  FillPlayer();
  FillTeam();
}

void PersonRow::ShowId(const std::string& id) {
  if (!txtUserId) return;
  txtUserId->node().SetActive(CheatManager::Instance().IsEnableCheat());
  txtUserId->SetText(id);
}

void PersonRow::ShowPlayer(int userId) {
  userId_ = userId;
  ShowIsMe(isMe_ = userId == DataLoginUtils::SyncUserId());
  ShowId(std::to_string(userId));
  FillPlayer();
}

void PersonRow::FillPlayer() {
  if (!userId_) return;
  // Null while the profile is not known; the dots hold the name's place until a later fill.
  const MemberData* member = UserResourceManager::Find(userId_);
  if (txtName)
    txtName->SetText(member ? ShortName(member->fullname, static_cast<size_t>(longestName)) : "...");
  if (avatar) avatar->ShowPlayer(userId_);
  OnProfile();
}

void PersonRow::ShowTeam(int teamId) {
  teamId_ = teamId;
  const auto& mine = Social::APITeamManager::myTeamData;
  ShowIsMe(isMe_ = mine && mine->team_info.team_id == teamId);
  ShowId("ID: " + std::to_string(teamId));
  FillTeam();
}

void PersonRow::ShowTeam(const Social::TeamData& team) {
  // Clears the id, so that FillTeam leaves the name and badge given here alone. It also compares
  // the player's team with 0, which is why isMe_ is worked out again below.
  ShowTeam(0);
  const auto& mine = Social::APITeamManager::myTeamData;
  ShowIsMe(isMe_ = mine && mine->team_info.team_id == team.team_id);
  if (txtName) txtName->SetText(OthersText(team.name));
  if (teamBadgeItem) teamBadgeItem->SetTeamBadge(team);
}

void PersonRow::FillTeam() {
  const Social::TeamData* team = teamId_ ? Social::TeamResourceManager::Find(teamId_) : nullptr;
  // An unknown team leaves the row as it was, without dots.
  if (!team) return;
  if (txtName) txtName->SetText(OthersText(team->name));
  if (teamBadgeItem) teamBadgeItem->SetTeamBadge(*team);
  OnProfile();
}

void PersonRow::ShowPlace(int rank) {
  const OptionalRef<Node>* medals[] = {&iconRank1, &iconRank2, &iconRank3};
  for (int place = 1; place <= 3; ++place)
    if (const auto& medal = *medals[place - 1]) medal->SetActive(place == rank);
  // The number gives way only to a medal that this row really has. Place 2 shows the second medal,
  // or "2" in a row without one; place 4 shows "4", and 0 shows "-".
  bool hasMedal = rank >= 1 && rank <= 3 && *medals[rank - 1];
  if (rankNormal) rankNormal->SetActive(!hasMedal);
  if (txtRank) {
    txtRank->node().SetActive(!hasMedal);
    txtRank->SetText(rank > 0 ? std::to_string(rank) : "-");
  }
}

void PersonRow::ShowScore(int score) {
  if (txtScore) txtScore->SetText(std::to_string(score));
}

void PersonRow::ShowIsMe(bool isMe) {
  if (imgBgNormal) imgBgNormal->SetActive(!isMe);
  if (imgBgMe) imgBgMe->SetActive(isMe);
}
