#pragma once

#include <string>

#include "engine/draw/Texture.h"

// The pixels beside an atlas's index: plain ones in a file, or packed where they are fetched from far away.
struct AtlasPixels {
  static size_t Size(const std::string& path);  // in bytes, when unpacked
  static HeldPixels Read(const std::string& path, size_t count);
  // None if they are not so many, or damaged.
  static HeldPixels Unpack(const std::string& bytes, size_t count);
};
