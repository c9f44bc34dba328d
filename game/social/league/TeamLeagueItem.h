#pragma once

#include "engine/canvas/Button.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/PersonRow.h"
#include "game/social/TeamQuestRecords.h"

namespace Social {

// The head above the teams that rise, stay or fall.
class ItemLeagueInfo : public Component {
 public:
  Ref<Text> txtLeagueName, txtLeagueStatus;
  Ref<Image> leagueIcon;
  Ref<Node> imgHighlight;
  int currentLeague = 0;  // in which the board is

  void Init(int zone);
  static int CalculateLeagueId(int zone, int league);  // where its teams will play next

  FIELDS(ItemLeagueInfo, txtLeagueName, txtLeagueStatus, leagueIcon, imgHighlight, currentLeague)
};

// A team on the board of its league.
class TeamLeagueItem : public PersonRow {
 public:
  Ref<Button> btnInfo, btnReward;
  Ref<Image> imgReward, imgStatus;

  void OnCreate() override;
  void Init(const TeamLeagueScore& teamScore, TeamLeagueType currentLeague);
  int GetTeamId() const { return teamScore_.team_id; }
  Node* GetRewardTransform() const { return &imgReward->node(); }

  FIELDS(TeamLeagueItem, btnInfo, btnReward, imgReward, imgStatus)

 protected:
  void OnProfile() override;

 private:
  void CheckShowReward(TeamLeagueType currentLeague);
  void OnClickBtnReward();

  TeamLeagueScore teamScore_;
  std::vector<GameRewardItem> rewardItems_;
};

}  // namespace Social
