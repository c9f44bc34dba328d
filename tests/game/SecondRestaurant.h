#pragma once

#include "game/data/DataManager.h"
#include "game/data/DataMap.h"

// Where the tests' usual player stands. The number of that restaurant isn't its region's: whatever mistakes
// the one for the other goes wrong there.
inline void OpenSecondRestaurant(int levelsWon = 0) {
  DataMap& restaurant = DataManager::Get().GetDataMap(2);
  restaurant.SetUnLock(1);
  restaurant.SetLevel(levelsWon);
  restaurant.SetRewardUnlock(1);  // its welcome was opened
}
