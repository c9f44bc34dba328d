#pragma once

#include "engine/object/Singleton.h"
#include "game/social/quest/MyTeamLeaderboard.h"
#include "game/social/team/MenuTab.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/Countdown.h"

namespace Social {

// The teams' quest event: the quests, the members' points, and the league that the team plays in. The
// league's board, its panel with all leagues and the one that tells how an event has ended are screens of
// their own.
class UITeamQuest : public SingletonOnce<UITeamQuest, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UITeamQuest;
  static constexpr const char* LeagueModule = "Prefabs/UI/SocialUI/LeagueModule";
  static constexpr const char* LeagueInfo = "Prefabs/UI/SocialUI/LeagueInfo";

  Ref<Node> quests, league;  // behind the tabs
  Ref<MyTeamLeaderboard> members;
  Ref<Button> btnInfo;
  Ref<RewardBubble> rewardBubble;
  Ref<Countdown> timeLeft;
  MenuTab menuTab = MenuTab::TEAM_QUEST;  // the one that is opened first

  void InitEvents() override;
  void OnStart() override;
  void ClickTab(MenuTab tab);
  void ShowRewardMe(int eventId);
  // A second call for the same place hides it again.
  void ShowRewardBubble(const Node& gift, const std::vector<GameRewardItem>& rewards);
  void HideRewardBubble() { rewardBubble->node().SetActive(false); }
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(UITeamQuest, quests, members, league, btnInfo, rewardBubble, timeLeft)

 private:
  void OnClickBtnInfo();
  Ref<Node> leagueInfo_;
};

}  // namespace Social
