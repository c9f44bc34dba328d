/*
 * Turns ids into names to display; a region's text key is built from its number, so 3 looks up
 * region3.
 */
#include "game/map/RestaurantUtils.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"

std::string RestaurantUtils::GetRestaurantNameI18n(int restId) {
  return GameUtils::GetRestaurantName(restId);
}
std::string RestaurantUtils::GetRegionNameI18N(int regionId) {
  return I18nExtension::GetTextI18n("region" + std::to_string(regionId));
}
