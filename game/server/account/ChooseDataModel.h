#pragma once

#include <string>

#include "engine/object/Action.h"

// What the player is shown of a saved game before choosing it.
struct ChooseDataModel {
  int regionId = 1, hotelId = 1;  // the newest restaurant that is open
  std::string hotelName;
  int level = 1;
  int coin = 0, gem = 0;
  std::string device, time;
  Action<> onChooseData;
};
