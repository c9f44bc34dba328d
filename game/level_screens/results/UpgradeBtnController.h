#pragma once

#include "engine/canvas/Button.h"
#include "game/core/events/UpgradeEvents.h"

// Leads to the upgrades of the current restaurant; a red dot says that one can be paid.
class UpgradeBtnController : public Component {
 public:
  Ref<Button> btnUpgrade;
  Ref<Node> redDot;
  Action<> onClick;  // after the screen has been opened

  void OnStart() override;
  void SetActionOnClick(Action<> action) { onClick = std::move(action); }

  FIELDS(UpgradeBtnController, btnUpgrade, redDot)

 private:
  void UpdateRedDot();
  void OnUpgradeItem(UpgradeItemEvent) { UpdateRedDot(); }
  void OnClick();
};
