#pragma once

#include <vector>

#include "game/core/events/TeamEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/GameRewardItem.h"
#include "game/social/TeamQuestRecords.h"
#include "game/social/league/UILeagueStatus.h"
#include "game/ui/widgets/BoardList.h"

namespace Social {

// The board of a league: the teams that rise, stay and fall, each below a head of their own.
class ScrollViewLeague : public BoardList {
 public:
  void InitUI(const LeagueData& leagueData);
  Node* GetRewardTransform() const;  // the gift of the player's team; none while it is out of sight

 private:
  int mine_ = -1;
};

// The tab with the player's league. It follows the present event, unless it is told to show the end of
// another.
class LeagueController : public Component {
 public:
  Ref<Node> errorPanel, emptyPanel, leagueInfo;
  Ref<ScrollViewLeague> scrollViewTeamLeague;
  Ref<Button> btnReload;
  Ref<Text> txtLeagueName;
  Ref<Image> imgLeagueIcon;

  void OnStart() override;
  void SetShowingReward() { isShowingReward_ = true; }  // before it starts
  // The board as it ended. What the team has won is the player's once the server has noted the claim.
  void ShowReward(int eventId, const std::vector<GameRewardItem>& rewards, bool showLeagueReward,
                  const LeagueData& leagueData);

  FIELDS(LeagueController, errorPanel, emptyPanel, leagueInfo, scrollViewTeamLeague, btnReload, txtLeagueName,
         imgLeagueIcon)

 private:
  void Load();
  void Init(const LeagueData* leagueData);
  void Show(const Ref<Node>& panel, bool isLeagueShown);
  void OnClickBtnReload();
  void OnChange(OnLeagueLeaderboardChangeEvent);
  void ShowStatus(int eventId, const LeagueData& leagueData);

  bool isShowingReward_ = false;
};

// One of the seven leagues.
class LeagueInfoItem : public Component {
 public:
  Ref<Image> imgLeagueIcon;
  Ref<Text> txtLeagueName;
  Ref<Node> imgHighlight, flareFx, imgArrow, yourTeam;

  void Init(int league, bool isMine);

  FIELDS(LeagueInfoItem, imgLeagueIcon, txtLeagueName, imgHighlight, flareFx, imgArrow, yourTeam)
};

// All leagues, with the player's marked, and how a team gets from one to the next.
class UILeagueInfo : public Component {
 public:
  Ref<LeagueInfoItem> leagueInfoItem;  // the template
  Ref<Node> parent;
  Ref<Button> btnContinue;

  void OnCreate() override;
  void OnEnable() override;

  FIELDS(UILeagueInfo, leagueInfoItem, parent, btnContinue)

 private:
  std::vector<Ref<LeagueInfoItem>> items_;
};

}  // namespace Social
