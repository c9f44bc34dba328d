#pragma once

#include "engine/data/Fields.h"

// A player's place on the board of an event.
struct BoardRow {
  int user_id = 0;
  int rank_id = 0;  // 1 is the best, 0 none yet
  int score = 0;
  FIELDS(BoardRow, user_id, rank_id, score)
};
