/*
 * Keeps three values in step when the player travels: the restaurant, its region and the
 * decoration id, which is one higher.
 */
#include "game/data/Whereabouts.h"

#include "game/data/tables/RestDataManager.h"
#include "game/progression/decoration/DecorateManager.h"

void GamePlay::Whereabouts::GoTo(int restaurant) {
  currentRes = restaurant;
  currentRegion = RestDataManager::GetRegionIdByMapId(restaurant);
  Decorate::DecorateManager::currentId = restaurant + 1;
}
