#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Button.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/social/PersonRow.h"
#include "game/social/TeamQuestRecords.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/BoardList.h"

namespace Social {

// A member with the points won in an event, and the reward that the place would bring.
class TeamQuestMemberItem : public PersonRow {
 public:
  Ref<Node> imgLeader, imgDeputy, rewardRow;
  std::vector<Ref<RewardBubbleItem>> rewards;

  void Init(const MemberScoreData& data, int rank);

  FIELDS(TeamQuestMemberItem, imgLeader, imgDeputy, rewardRow, rewards)
};

// All members of the player's team by their points.
class MyTeamLeaderboard : public Component {
 public:
  Ref<BoardList> scrollView;
  Ref<Node> errorPanel;
  Ref<Button> btnReload;

  void OnCreate() override;
  void SetShowingReward() { isShowingReward_ = true; }
  // The player's place in an event that is over may bring a reward. It is noted with the claim of the event,
  // and paid when it is shown: here, or on the next arrival on the map.
  static void NoteRewardMe(int eventId);
  static bool HasRewardMe();
  static void ClaimRewardMe(std::optional<Vec3> from = {});
  void ShowRewardMe(int eventId);

  FIELDS(MyTeamLeaderboard, scrollView, errorPanel, btnReload)

 private:
  void GetData();
  void Show(int eventId);
  void OnRefresh(OnRefreshMemberScoresEvent event);
  void OnClickButtonReload();

  std::vector<MemberScoreData> memberScoreData_;
  int indexOfMe_ = -1;
  bool isShowingReward_ = false;
};

}  // namespace Social
