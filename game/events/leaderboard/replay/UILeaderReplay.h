#pragma once

#include "engine/object/Singleton.h"
#include "game/events/leaderboard/boards/BandBoard.h"
#include "game/events/leaderboard/boards/BoardButton.h"
#include "game/events/leaderboard/boards/BoardPopup.h"
#include "game/events/leaderboard/replay/EventReplayAPIManager.h"
#include "game/ui/popups/UIConstants.h"

namespace EventReplay {

// The replay event: its board, and its rules on a second tab.
class UILeader : public BoardPopup {
 public:
  static constexpr const char* Path = UIConstants::UILeaderReplay;

  Ref<Button> btnRank, btnRankDis, btnRule, btnRuleDis;  // each tab as it looks when it is open, and when not
  Ref<BandBoard> scrollLeaderTotal;
  Ref<BandBoardItem> itemMe;
  Ref<Node> boardPanel, giftMePos;

  void InitEvents() override;
  // The present event unless another one is given; with its end reward when that is due.
  void InitUI(const BandBoardSource::Rows* page, const EventData* event = nullptr, bool showReward = false);
  void SetUiBtnTabRank();
  void SetUiBtnTabRule();
  void OnClickBtnRank();
  void OnClickBtnPlay() override;
  void OnClickBtnClose() override { CloseWithName(); }
  void OnClickBtnOutSide() override { CloseWithName(); }

  FIELDS(UILeader, btnRank, btnRankDis, btnRule, btnRuleDis, scrollLeaderTotal, itemMe, boardPanel, giftMePos)

 private:
  void ShowReward(int eventId);
  void ShowTab(bool isBoard);
  void GoAndPlay();
};

// Its button on the map.
class EventController : public SingletonOnce<EventController, BoardButton<APIManager>> {
 public:
  void Open() override;

 protected:
  bool IsLookedAt() const override;
};

}  // namespace EventReplay
