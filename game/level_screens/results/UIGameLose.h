/*
 * Declares the popup for a lost level as a single-instance UIPopup. The node references are named
 * a second time in FIELDS, and the level and its counts are held by value, so the popup works on
 * its own copies. Goal, rules, coins and tracking each have a private step of their own.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/gameplay/LevelData.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/level_screens/results/ChefEntrance.h"
#include "game/level_screens/results/UpgradeBtnController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// A lost level: how far the goal was reached, which rule was broken, a few coins all the same, and the way to
// try again.
class UIGameLose : public SingletonOnce<UIGameLose, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIGameLose;

  Ref<Text> txtTitle, txtLevel, txtReason, txtGoal, txtCoinReward, txtGoalFood1, txtGoalFood2;
  Ref<Image> iconGoal;
  Ref<Button> btnPlay;
  Ref<UpgradeBtnController> upgradeBtn;
  Ref<Node> levelGoalType, noTrash, noBurnt, noMissOrder, rootFood1, rootFood2, rootReward;
  // The icons come in pairs, a check and an error for each of the three rules.
  Ref<Node> iconCheckBurn, iconErrorBurn, iconCheckCusMiss, iconErrorCusMiss, iconCheckTrash, iconErrorTrash;
  Ref<ChefEntrance> mainChar;

  void OnShow() override;
  void OnStart() override;
  void InitEvents() override;
  // The empty body keeps a tap outside the panel from doing anything, so it does not close the
  // popup.
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override;

  FIELDS(UIGameLose, txtTitle, txtLevel, txtReason, txtGoal, txtCoinReward, txtGoalFood1, txtGoalFood2,
         iconGoal, btnPlay, upgradeBtn, levelGoalType, noTrash, noBurnt, noMissOrder, rootFood1, rootFood2,
         rootReward, iconCheckBurn, iconErrorBurn, iconCheckCusMiss, iconErrorCusMiss, iconCheckTrash,
         iconErrorTrash, mainChar)

 private:
  void ShowGoal();
  void ShowRules();
  void PayConsolation();
  void TrackLose();
  void OnClickBtnPlay();

  LevelData currentLevel_;
  GamePlay::LevelDataCount dataCount_;
};
