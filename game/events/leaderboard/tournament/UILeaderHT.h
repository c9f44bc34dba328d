#pragma once

#include "engine/canvas/Image.h"
#include "game/events/leaderboard/boards/BoardPopup.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/social/PersonRow.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/widgets/BoardList.h"

namespace EventHT {

// A player on the board of the tournament, with the chest that waits there.
class LeaderItem : public PersonRow {
 public:
  Ref<Image> imgQuest, imgBox;
  Ref<Button> btnReward;

  void OnCreate() override;
  void InitData(int rank, const ItemLeaderData& row, const EventModel& event);

  FIELDS(LeaderItem, imgQuest, imgBox, btnReward)

 private:
  std::vector<GameRewardItem> rewards_;
};

// Name and picture of one of the best players, for a podium.
class TopLeaderAvatar : public PersonRow {
 public:
  static constexpr const char* Path = "Prefabs/UI/EventHT/TopLeaderAvatar";

  void InitData(int /*rank*/, const ItemLeaderData& row) { ShowPlayer(row.user_id); }
};

// The whole board of a tournament. The player's own row climbs to where it stands now.
class UILeader : public BoardPopup {
 public:
  static constexpr const char* Path = UIConstants::UILeaderHT;

  Ref<Button> btnInfor;
  Ref<BoardList> scrollView;

  void InitEvents() override;
  // The present tournament unless another one is given; with its end reward when that is due.
  void InitUI(APIManager::Rows board, const std::vector<RewardEventInfor>& rewardValues,
              const EventModel* model = nullptr, bool showReward = false);
  void OnClickBtnPlay() override;

  FIELDS(UILeader, btnInfor, scrollView)

 private:
  void ShowMine(int eventId);
  void ClaimReward(int eventId, const ItemLeaderData& mine);

  APIManager::Rows dataLeader_;
  int indexOfMe_ = 0;
};

}  // namespace EventHT
