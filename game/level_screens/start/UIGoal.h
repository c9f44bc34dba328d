#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/gameplay/LevelData.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Shows at a level's start what is asked and what is forbidden; then each icon flies to its place on the top
// bar, and play begins.
class UIGoal : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGoal;

  Ref<Image> iconGoal, blurBg;
  Ref<Text> txtGoal, txtGoalFood1, txtGoalFood2;
  Ref<Node> groupTrash, groupBurn, groupMissOrder, iconChar, groupFood1, groupFood2, groupGoal, iconTrash,
      iconBurn, iconMissOrder, rootFood1, rootFood2, rules;

  void OnStart() override;
  void OnShowAnimation() override;
  void OnHideAnimation() override;
  void SetHideCallBack() override;

  FIELDS(UIGoal, iconGoal, blurBg, txtGoal, txtGoalFood1, txtGoalFood2, groupTrash, groupBurn, groupMissOrder,
         iconChar, groupFood1, groupFood2, groupGoal, iconTrash, iconBurn, iconMissOrder, rootFood1,
         rootFood2, rules)

 private:
  void SetIconGoal();
  void SetFood(Node& group, Node& place, Text& text, const std::vector<std::string>& foods, int wanted);
  LevelData currentLevel_;
};
