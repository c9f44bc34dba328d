#pragma once

#include "engine/object/Node.h"

enum class TOPBAR_TYPE { GEM, UPGRADE, SHOP, HEART, FULL };

// What a popup's screen file says of it. Notes about its top bar change nothing: popups ask TopBarManager.
class UIPopupOptions : public Component {
 public:
  TOPBAR_TYPE topBar = TOPBAR_TYPE::GEM;
  int regionId = 0;
  bool blockClick = false;
  bool holdsLevel = true;  // level and mini-game stand still below it; see HoldsLevel

  FIELDS(UIPopupOptions, topBar, regionId, blockClick, holdsLevel)
};
