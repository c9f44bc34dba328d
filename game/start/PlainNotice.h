#pragma once

// A message for when nothing else may work: it needs no screen file. It lies over everything until it is
// tapped. While the game has not come beyond its start, the tap ends the program.
class PlainNotice {
 public:
  static void Show(const char* term);
  // Has damaged screens told to the player, from the first one on.
  static void WatchScreens();
};
