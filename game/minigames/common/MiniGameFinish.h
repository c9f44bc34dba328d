#pragma once

#include "game/minigames/common/MiniGamePanels.h"
#include "game/ui/rewards/GameRewardArrow.h"

// The end of a run: keeps the best score, pays the highest milestone reached, and offers another run. The
// rewards are the player's as soon as it is shown; Claim only flies them to the top bar.
class MiniGameFinish : public MiniGamePanel {
 public:
  Ref<Button> btnClaim, btnReplay, btnQuit;
  Ref<Text> txtPanel, txtScore, txtBestScore, txtReach, txtNextGift;
  Ref<Node> rewardGround, gift;
  Ref<GameRewardArrow> rewardArrow;

  void OnStart() override;
  void ShowResult();  // once for each run: it pays

  FIELDS(MiniGameFinish, btnClaim, btnReplay, btnQuit, txtPanel, txtScore, txtBestScore, txtReach,
         txtNextGift, rewardGround, gift, rewardArrow)

 private:
  void ShowScores();
  void Pay(const std::vector<GameRewardItem>& rewards);
  void ShowNextGift();
  void ShowWaysOut(bool areShown);
  void OnClickBtnClaim();
  void OnClickBtnReplay();
  void OnClickBtnQuit();
  Routine FlyRewards();

  Ref<GameRewardArrow> row_;  // a copy of the screen's, which flies away
  RoutineHandle flying_;
};
