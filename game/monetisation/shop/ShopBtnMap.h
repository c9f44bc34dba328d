#pragma once

#include "game/map/MapButton.h"

// The map's way to the shop; a red dot while free gems lie there.
class ShopBtnMap : public MapButton {
 protected:
  bool HasNews() override;
  void Open() override;
};
