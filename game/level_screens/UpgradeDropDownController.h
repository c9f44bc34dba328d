#pragma once

#include "engine/canvas/Image.h"

// Shows which upgrade would help most.
class UpgradeDropDownController : public Component {
 public:
  Ref<Image> upgradeItemRecommended;

  void CheckShowDropDown();

  FIELDS(UpgradeDropDownController, upgradeItemRecommended)
};
