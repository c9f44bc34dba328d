#include "game/data/Whereabouts.h"
#include "game/map/MapButton.h"
#include "game/map/UIMap.h"
#include "game/progression/upgrades/UpgradeUtils.h"

// The map's button to the kitchen's upgrades; a red dot while one can be paid for.
class UpgradeBtnMap : public MapButton {
 protected:
  bool HasNews() override { return UpgradeUtils::CanMakeUpgrade(GamePlay::Whereabouts::currentRes, true); }
  void Open() override { UIMap::Instance()->OnClickBtnUpgrade(); }
};

COMPONENT(UpgradeBtnMap);
