#pragma once

#include <functional>
#include <string>

// Told when one of the game's own files cannot be read, which the pack tool would not have let through. The
// player hears of it, for no other file is there to take its place.
class DamagedFile {
 public:
  static void Tell(const std::string& what);
  static inline std::function<void()> onFound;
};
