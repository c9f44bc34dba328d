/*
 * Finds a booster's name by its number, so the names must stand in the order of the enum.
 */
#include "game/data/BoostType.h"

#include <iterator>

std::string ToString(BoostType type) {
  auto number = static_cast<size_t>(type);
  // A negative number becomes a huge unsigned one and so fails this test too.
  return number < std::size(kBoostTypeNames) ? kBoostTypeNames[number]
                                             : std::to_string(static_cast<int>(type));
}

bool IsBoosterCard(BoostType type) { return ToString(type).starts_with("Card"); }
