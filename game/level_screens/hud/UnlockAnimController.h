#pragma once

#include "engine/object/Singleton.h"

// Something that is shown once when its kitchen item has become better.
class UnlockAnimItem : public Component {
 public:
  std::string configName;
  int levelUpgradePlay = 1;  // the upgrade level at which it plays; -1: at each new one
  bool ignoreAnimLevel1 = false, isItemListener = true;

  void OnEnable() override;
  // A kitchen that is shown again does not show it again.
  void OnDisable() override { node().SetActive(false); }

  FIELDS(UnlockAnimItem, configName, levelUpgradePlay, ignoreAnimLevel1, isItemListener)
};

// Shows, at a level's start, the kitchen items that are new or better since the last one.
class UnlockAnimController : public SingletonOnce<UnlockAnimController> {
 public:
  // True when something is being shown.
  bool CheckPlayAnim();
};
