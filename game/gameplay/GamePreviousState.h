#pragma once

namespace GamePlay {

// Why the level last stopped. Saved counters are keyed by these numbers.
enum class GamePreviousState {
  Win = 1,
  MissOrder,
  Trash,
  Burn,
  NotEnoughCoin,
  NotEnoughSmile,
  NotEnoughTime,
  NotEnoughCus,
  NotEnoughDish,
  None,
  NotEnoughFood,
};

}  // namespace GamePlay
