#pragma once

#include "engine/canvas/Image.h"

// Shows which upgrade would help most; a tap leads there.
class UpgradeDropDownController : public Component {
 public:
  Ref<Image> upgradeItemRecommended;

  void OnCreate() override;
  void CheckShowDropDown();

  FIELDS(UpgradeDropDownController, upgradeItemRecommended)
};
