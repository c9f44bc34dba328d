#pragma once

#include <string>

// Names of restaurants and regions in the player's language.
class RestaurantUtils {
 public:
  static std::string GetRestaurantNameI18n(int restId);
  static std::string GetRegionNameI18N(int regionId);
};
