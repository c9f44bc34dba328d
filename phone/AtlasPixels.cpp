#include "engine/draw/AtlasPixels.h"

#include <webp/decode.h>

#include <cstring>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Log.h"

// Packed ones are not opened for this: they may still be on their way. Reading finds out what is missing.
size_t AtlasPixels::Size(const std::string& path) {
  std::error_code error;
  if (auto plain = std::filesystem::file_size(path + ".rgba", error); !error) return plain;
  return Files::Exists(path + ".webp") ? SIZE_MAX : 0;
}

HeldPixels AtlasPixels::Read(const std::string& path, size_t count) {
  if (auto plain = Files::Read(path + ".rgba"); plain && plain->size() == count * 4) {
    std::vector<uint32_t> pixels(count);
    std::memcpy(pixels.data(), plain->data(), plain->size());
    return HeldPixels(std::move(pixels));
  }
  HeldPixels pixels = Unpack(Files::Read(path + ".webp").value_or(""), count);
  if (pixels.values.empty()) Log::Error("atlas is missing or damaged: " + path);
  return pixels;
}

HeldPixels AtlasPixels::Unpack(const std::string& bytes, size_t count) {
  std::vector<uint32_t> pixels(count);
  int width = 0, height = 0;
  auto* from = reinterpret_cast<const uint8_t*>(bytes.data());
  if (!WebPGetInfo(from, bytes.size(), &width, &height) || width < 1 ||
      count != static_cast<size_t>(width) * static_cast<size_t>(height) ||
      !WebPDecodeRGBAInto(from, bytes.size(), reinterpret_cast<uint8_t*>(pixels.data()), count * 4,
                          width * 4))
    return {};
  return HeldPixels(std::move(pixels));
}
