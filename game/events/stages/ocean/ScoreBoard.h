#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/events/OceanEvents.h"
#include "game/ui/rewards/GameRewardArrow.h"

namespace EventOcean::GameTab {

// The head of the shown stage: its pearls, what they bring, and the panel that opens when all are found.
class ScoreBoard : public Component {
 public:
  Ref<Text> numSeashell, txtStage, txtPearlToFind, txtPearlFound;
  Ref<GameRewardArrow> stageRewards, stageUnlockRewards;
  Ref<Node> stageUnlockPanel;
  Ref<Button> btnContinue;

  void OnCreate() override;
  void SetStage(int stageIndex);

  FIELDS(ScoreBoard, numSeashell, txtStage, txtPearlToFind, txtPearlFound, stageRewards, stageUnlockRewards,
         stageUnlockPanel, btnContinue)

 private:
  void ShowPearls();
  void CheckStage();
  void OnShells(SeashellChangeEvent);
  void OnPearl(PearlChangeEvent);
  void OnClickBtnContinue();

  int currentStageIndex_ = 0, shownShells_ = 0;
  Tween counting_;
};

}  // namespace EventOcean::GameTab
