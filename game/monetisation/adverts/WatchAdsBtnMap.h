#pragma once

#include "game/map/MapButton.h"

// The map's way to the ladder of videos; a red dot while one can be watched.
class WatchAdsBtnMap : public MapButton {
 protected:
  bool HasNews() override;
  void Open() override;
};
