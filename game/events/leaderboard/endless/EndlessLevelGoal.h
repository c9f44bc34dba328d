/*
 * Declares the popup that stands between the boards and an endless run. A single hint bubble
 * serves the three rule buttons, while hints about boosters belong to boosterCtrl.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/level_screens/start/UpgradeDropDownController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventEndless {

// Before a run of the endless challenge: its rules, the boosters to choose, and Play.
class UILevelGoal : public SingletonOnce<UILevelGoal, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UILevelGoalEndless;

  Ref<BoosterController> boosterCtrl;
  Ref<Button> btnPlay, btnInfo, noTrash, noBurnt, noMissOrder;
  Ref<Image> iconGoal;
  Ref<Text> txtGoal;
  Ref<UpgradeDropDownController> upgradeDropDown;

  void InitEvents() override;
  void OnStart() override;
  // Clears the rule hint only; a booster hint needs a call to boosterCtrl as well, as
  // OnClickBtnInfo makes.
  void HideHintText() { hint_.Destroy(); }

  FIELDS(UILevelGoal, boosterCtrl, btnPlay, btnInfo, noTrash, noBurnt, noMissOrder, iconGoal, txtGoal,
         upgradeDropDown)

 private:
  void OnClickBtnPlay();
  void OnClickBtnInfo();

  HintBubble hint_;
};

}  // namespace EventEndless
