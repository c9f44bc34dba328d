#include "engine/draw/AtlasPixels.h"

#include <webp/decode.h>

#include <cstring>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Log.h"

static std::string Packed(const std::string& path) { return Files::Read(path + ".webp").value_or(""); }

size_t AtlasPixels::Size(const std::string& path) {
  std::error_code error;
  if (auto plain = std::filesystem::file_size(path + ".rgba", error); !error) return plain;
  int width = 0, height = 0;
  std::string bytes = Packed(path);
  WebPGetInfo(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), &width, &height);
  return static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
}

HeldPixels AtlasPixels::Read(const std::string& path, size_t count) {
  std::string bytes = Packed(path);
  std::vector<uint32_t> pixels(count);
  if (auto plain = Files::Read(path + ".rgba"); plain && plain->size() == count * 4) {
    std::memcpy(pixels.data(), plain->data(), plain->size());
    return HeldPixels(std::move(pixels));
  }
  int width = 0, height = 0;
  auto* from = reinterpret_cast<const uint8_t*>(bytes.data());
  if (!WebPGetInfo(from, bytes.size(), &width, &height) ||
      !WebPDecodeRGBAInto(from, bytes.size(), reinterpret_cast<uint8_t*>(pixels.data()), count * 4,
                          width * 4)) {
    Log::Error("atlas is missing or damaged: " + path);
    return {};
  }
  return HeldPixels(std::move(pixels));
}
