#pragma once

#include "engine/object/Node.h"

enum class TOPBAR_TYPE { GEM, UPGRADE, SHOP, HEART, FULL };

// What a screen file may say about the top bar that its popup goes with.
class UIPopupOptions : public Component {
 public:
  TOPBAR_TYPE topBar = TOPBAR_TYPE::GEM;
  int regionId = 0;
  bool blockClick = false;
  FIELDS(UIPopupOptions, topBar, regionId, blockClick)
};
