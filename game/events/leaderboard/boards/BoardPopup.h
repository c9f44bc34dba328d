#pragma once

#include <functional>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/events/leaderboard/boards/BoardRow.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/widgets/Countdown.h"

// What the popups of the events with a board have in common: the time left and a Play button that greys out
// with it, the bubble that says what a gift holds, the rules, and the way in which a gift that was won
// arrives.
class BoardPopup : public UIPopup {
 public:
  Ref<Button> btnPlay;
  Ref<Node> btnPlayDis;  // in its place once the event is over
  Ref<Countdown> timeLeft;
  Ref<RewardBubble> rewardBubble;
  Ref<Node> preventTouch;
  OptionalRef<UIPiggyBankInfor> uiInfor;
  float tallest = 0;  // it grows so far where the screen has room, for more rows

  void OnCreate() override;
  void InitEvents() override;
  virtual void OnClickBtnPlay() = 0;

  void ShowRewardBubble(const Node& gift, const std::vector<GameRewardItem>& rewards);
  void HideRewardBubble() { rewardBubble->Hide(); }
  // While a page of the board is on its way.
  void ShowPreventTouch();
  void ShowPreventTouchAutoHide();
  void HidePreventTouch();

  FIELDS(BoardPopup, btnPlay, btnPlayDis, timeLeft, rewardBubble, preventTouch, uiInfor, tallest)

 protected:
  void CheckTimeEvent(std::function<int()> secondsLeft);
  virtual void OnTimeOver() {}
  // Closes the popup, once others can call the player by a name.
  void CloseWithName();

 private:
  void Fit();

  float lowest_ = 0;
  Tween unblock_;
};
