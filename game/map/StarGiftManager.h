#pragma once

#include "engine/data/Json.h"

// The gifts that the stars of won levels add up to. Only the table of their steps is kept yet.
class StarGiftManager {
 public:
  static inline Json starGiftDict;
  static void SetStarGiftDict(Json table) { starGiftDict = std::move(table); }
};
