#pragma once

#include <string>
#include <string_view>

#include "engine/object/Vec.h"

// The game's colours by name, as the screen files use them.
class Palette {
 public:
  static const Color* Find(std::string_view name);
  static void Set(const std::string& name, Color color);
  static void Read(const std::string& file);  // {"ink": "#4a2545"}
};
