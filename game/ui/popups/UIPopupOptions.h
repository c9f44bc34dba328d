#pragma once

#include "engine/object/Node.h"

enum class TOPBAR_TYPE { GEM, UPGRADE, SHOP, HEART, FULL };

// A note in a screen file about the top bar that goes with it. It changes nothing: popups ask TopBarManager.
class UIPopupOptions : public Component {
 public:
  TOPBAR_TYPE topBar = TOPBAR_TYPE::GEM;
  int regionId = 0;
  bool blockClick = false;

  FIELDS(UIPopupOptions, topBar, regionId, blockClick)
};
