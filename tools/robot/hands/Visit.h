#pragma once

#include <string>

// Goes straight to a place where something is to be measured or seen, as somebody who has played for a while.
class Visit {
 public:
  // A quiet map, its lessons seen.
  static void Map();
  // Opens a popup as the game's own buttons do.
  static void Popup(const std::string& path);
};
