#pragma once

#include "game/map/MapButton.h"

// The map's way to the ladder of videos, while there is one; a red dot while it can be watched.
class WatchAdsBtnMap : public MapButton {
 protected:
  bool CanShow() override;
  bool HasNews() override;
  void Open() override;
};
