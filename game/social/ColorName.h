#pragma once

namespace Social {

// Eight hues of four shades, for a team's emblem.
enum class ColorName {
  RED_1,
  RED_2,
  RED_3,
  RED_4,
  BROWN_1,
  BROWN_2,
  BROWN_3,
  BROWN_4,
  YELLOW_1,
  YELLOW_2,
  YELLOW_3,
  YELLOW_4,
  GREEN_1,
  GREEN_2,
  GREEN_3,
  GREEN_4,
  BLUE_1,
  BLUE_2,
  BLUE_3,
  BLUE_4,
  OCEAN_1,
  OCEAN_2,
  OCEAN_3,
  OCEAN_4,
  PURPLE_1,
  PURPLE_2,
  PURPLE_3,
  PURPLE_4,
  BLACK_1,
  BLACK_2,
  BLACK_3,
  BLACK_4,
};

}  // namespace Social
