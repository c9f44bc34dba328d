#pragma once

#include "game/map/MapButton.h"

// The map's button to the achievements; a red dot while a reward waits there.
class AchievementBtnMap : public MapButton {
 public:
  void OnStart() override;

 protected:
  bool HasNews() override;
  void Open() override;
};
