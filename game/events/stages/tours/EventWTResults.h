/*
 * Presents the outcome of a tour level as a popup, one for a win and one for a loss. Both set up
 * their buttons in InitEvents; the loss also fills in its reason and progress in OnShow.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/level_screens/results/ChefEntrance.h"
#include "game/level_screens/results/UpgradeBtnController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventWT {

// A rung is won.
class UIWorldTourWin : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIWorldTourWin;

  Ref<Button> btnContinue;
  Ref<Text> txtLevel;
  Ref<ChefEntrance> mainChar;

  void InitEvents() override;
  // Empty, so a tap beside the popup does nothing and the way out is btnContinue, which also
  // resets the previous game state.
  void OnClickBtnOutSide() override {}

  FIELDS(UIWorldTourWin, btnContinue, txtLevel, mainChar)

 private:
  void OnClickBtnContinue();
};

// A rung is lost, and with it a heart: why, how much was missing, and another try.
class UIWorldTourLose : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIWorldTourLose;

  Ref<Button> btnPlay;
  Ref<UpgradeBtnController> upgradeBtn;
  Ref<Text> txtReason, txtGoal;
  Ref<Image> iconGoal;
  Ref<Node> lostHeart;
  Ref<ChefEntrance> mainChar;

  void InitEvents() override;
  void OnShow() override;
  // Empty here too: the player leaves through a button, and closing has to lead back to the map.
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override;

  FIELDS(UIWorldTourLose, btnPlay, upgradeBtn, txtReason, txtGoal, iconGoal, lostHeart, mainChar)

 private:
  void OnClickBtnPlay();
};

}  // namespace EventWT
