#pragma once

#include "engine/object/Singleton.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/events/leaderboard/boards/BandBoard.h"
#include "game/events/leaderboard/boards/BoardButton.h"
#include "game/events/leaderboard/boards/BoardPopup.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/rewards/GameRewardArrow.h"

namespace EventEndless {

// The endless challenge: the board of single runs, that of all runs together, the player's own next goal, and
// once it is over what both places have won.
class UILeader : public BoardPopup {
 public:
  static constexpr const char* Path = UIConstants::UILeaderEndless;

  Ref<Button> btnInfor;
  Ref<Button> btnBest, btnBestDis, btnTotal,
      btnTotalDis;  // each tab as it looks when it is open, and when not
  Ref<Text> txtContent;
  Ref<Node> bestPanel, totalPanel;
  Ref<BandBoard> scrollLeaderBest, scrollLeaderTotal;
  Ref<BandBoardItem> mineBest, mineTotal;  // the player's own row on each

  // the player's own goal
  Ref<Button> btnBoxMe;
  Ref<Image> imgProcess;
  Ref<Text> txtScoreMe;
  Ref<Node> iconDone, bubblePlace;
  Ref<RewardBubble> bubbleInfor;  // names it, above what it pays
  Ref<Text> txtInforBox;

  // the end
  Ref<Node> uiReward;
  Ref<GameRewardArrow> rewardBest, rewardTotal;
  Ref<Text> txtBestRank, txtTotalRank;
  Ref<Node> txtBestRewardEmpty, txtTotalRewardEmpty;
  Ref<Button> btnClaim, btnOke;

  void InitEvents() override;
  // The present event unless another one is given; with its end reward when that is due.
  void InitUI(const EventData* event = nullptr, bool showReward = false);
  void SetComesByItself() { isAsked_ = false; }  // called before InitUI
  void OnClickBtnPlay() override;
  void OnClickBtnClose() override;

  FIELDS(UILeader, btnInfor, btnBest, btnBestDis, btnTotal, btnTotalDis, txtContent, bestPanel, totalPanel,
         scrollLeaderBest, scrollLeaderTotal, mineBest, mineTotal, btnBoxMe, imgProcess, txtScoreMe, iconDone,
         bubblePlace, bubbleInfor, txtInforBox, uiReward, rewardBest, rewardTotal, txtBestRank, txtTotalRank,
         txtBestRewardEmpty, txtTotalRewardEmpty, btnClaim, btnOke)

 private:
  void OnTimeOver() override;
  void ShowTab(bool isBest);
  void OnClickTab(bool isBest);
  void FillBoard(BandBoard& board, int rankType);
  const RewardMeData* FindGoal() const;
  void SetDataRewardMe();
  void OnClickBoxMe();
  void ShowRewardMe(const RewardMeData& goal);
  void ShowReward();
  void OnClickBtnClaim();
  void HideReward();
  const MeData* Me() const { return APIManager::GetMeData(event_.id); }

  EventData event_;
  bool showRewardEnd_ = false;
  bool isAsked_ = true;  // by a tap; else nobody waits for a message
};

// Its button on the map.
class EventController : public SingletonOnce<EventController, BoardButton<APIManager>> {
 public:
  Ref<Image> iconType;  // what the event counts

  void Open() override;

  FIELDS(EventController, iconType)

 protected:
  void ShowDetails() override;
  bool IsLookedAt() const override;
};

}  // namespace EventEndless
