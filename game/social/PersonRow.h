#pragma once

#include "engine/canvas/Text.h"
#include "game/core/events/ChatEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/UserAvatarItem.h"
#include "game/social/emblem/TeamBadgeItem.h"

// A row about a player or a team: picture, name, place and score, and another look for the player's own. It
// is told only the id, and fills itself when the profile arrives; the list asks for all profiles at once
// beforehand. A row of a feature begins with this one:
//
//   class LeaderItem : public PersonRow {
//    public:
//     void Init(const ItemLeaderData& data) { ShowPlayer(data.user_id), ShowPlace(data.rank_id),
//     ShowScore(data.score); }
//   };
//   <LeaderItem name="leader_item" base="PersonRow" size="1000 120"/>
class PersonRow : public Component {
 public:
  OptionalRef<UserAvatarItem> avatar;
  OptionalRef<Social::TeamBadgeItem> teamBadgeItem;
  OptionalRef<Text> txtName, txtScore, txtRank;
  OptionalRef<Node> iconRank1, iconRank2, iconRank3, rankNormal;  // medals, and the place of a number
  OptionalRef<Node> imgBgNormal, imgBgMe;
  OptionalRef<Text> txtUserId;  // seen by testers
  int longestName = 12;         // of a player, in letters

  void OnCreate() override;

  void ShowPlayer(int userId);
  void ShowTeam(int teamId);
  void ShowTeam(const Social::TeamData& team);
  void ShowPlace(int rank);  // from 1; 0 is none yet
  void ShowScore(int score);
  bool isMe() const { return isMe_; }

  FIELDS(PersonRow, avatar, teamBadgeItem, txtName, txtScore, txtRank, iconRank1, iconRank2, iconRank3,
         rankNormal, imgBgNormal, imgBgMe, txtUserId, longestName)

 protected:
  // For what else depends on it.
  virtual void OnProfile() {}
  virtual void ShowIsMe(bool isMe);

 private:
  void ShowId(const std::string& id);
  void FillPlayer();
  void FillTeam();
  void OnMembers(MemberDataLoaded) { FillPlayer(); }
  void OnMyProfile(ProfileChangeEvent) { FillPlayer(); }
  void OnTeams(Social::OnTeamDataLoadedEvent) { FillTeam(); }

  int userId_ = 0, teamId_ = 0;
  bool isMe_ = false;
};
