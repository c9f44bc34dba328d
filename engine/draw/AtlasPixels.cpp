#include "engine/draw/AtlasPixels.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "engine/data/Log.h"

size_t AtlasPixels::Size(const std::string& path) {
  std::error_code error;
  auto size = std::filesystem::file_size(path + ".rgba", error);
  return error ? 0 : size;
}

HeldPixels AtlasPixels::Read(const std::string& atlas, size_t count) {
  std::string path = atlas + ".rgba";
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    Log::Error("atlas is missing: " + path);
    return {};
  }
  HeldPixels pixels = HeldPixels::Map(file, count);
  close(file);
  return pixels;
}

// Only phones are sent packed ones.
HeldPixels AtlasPixels::Unpack(const std::string&, size_t) { return {}; }
