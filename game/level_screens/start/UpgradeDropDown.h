#pragma once

#include "engine/time/Tween.h"

// Falls into view a moment after it has been switched on.
class UpgradeDropDown : public Component {
 public:
  float timeDelay = 0.25f, dropPos = 280, endPos = 220;

  void OnEnable() override;
  void OnDisable() override { drop_.Kill(); }

  FIELDS(UpgradeDropDown, timeDelay, dropPos, endPos)

 private:
  Tween drop_;
};
