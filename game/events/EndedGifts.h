#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"

// What was earned in something whose time is over, and not taken yet. Whoever clears the progress of an
// event, a day or a game that was broken off says first what is due, in the same frame:
//
//   EndedGifts::Keep("WorldTour/title", tour.UnclaimedGifts());
//   saved.ClearObjectValues();
//
// It waits in the saved game, and comes in one gift box for each name on the next arrival at the map.
class EndedGifts {
 public:
  // `title` is the term of the text that names what ended. With nothing due no box comes. What only the
  // event can use must be exchanged before, as the ocean's seashells are for gems, but for what Usable()
  // does.
  static void Keep(const std::string& title, const std::vector<GameRewardItem>& due);
  // As it is once its event is over or won: unlimited lives of a tour are those of the restaurants.
  static GameRewardItem Usable(GameRewardItem gift);
  // For a mini-game, which pays at its end: what it would pay now. It comes in the same way if the game never
  // gets there. The last call counts; with nothing due, once that is paid, it takes the promise back.
  static void Promise(const std::string& title, const std::vector<GameRewardItem>& due);
};
