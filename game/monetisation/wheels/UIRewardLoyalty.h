#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Component.h"
#include "game/core/device/AnalyticData.h"

enum class RewardType;

// A banner that hands out earned loyalty cards, rises and fades away.
class UIRewardLoyalty : public Component {
 public:
  void SetData(RewardType rewardType, int number, const AnalyticData& analytic);

  Ref<Image> iconLoyalty;
  Ref<Text> txtNum, txtContent;
  Ref<Node> root;
  Ref<CanvasGroup> canvasGroup;
  FIELDS(UIRewardLoyalty, iconLoyalty, txtNum, txtContent, root, canvasGroup)
};
