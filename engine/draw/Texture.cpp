#include "engine/draw/Texture.h"

#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <thread>

HeldPixels::HeldPixels(std::vector<uint32_t> list) {
  auto kept = std::make_shared<const std::vector<uint32_t>>(std::move(list));
  values = *kept;
  holder = std::move(kept);
}

HeldPixels HeldPixels::Map(int file, size_t count, int64_t offset) {
  int64_t inPage = offset % sysconf(_SC_PAGESIZE);
  size_t bytes = count * sizeof(uint32_t) + static_cast<size_t>(inPage);
  void* mapped = count ? mmap(nullptr, bytes, PROT_READ, MAP_PRIVATE, file, offset - inPage) : MAP_FAILED;
  if (mapped == MAP_FAILED) return {};
  auto* first = reinterpret_cast<const uint32_t*>(static_cast<const char*>(mapped) + inPage);
  return {{first, count},
          std::shared_ptr<const void>(mapped, [bytes](void* start) { munmap(start, bytes); })};
}

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : Texture(width, height, [held = HeldPixels(std::move(pixels))] { return held; }) {}

Texture::Texture(int width, int height, std::function<HeldPixels()> load, PixelFile file)
    : width_(width), height_(height), load_(std::move(load)), file_(std::move(file)) {}

std::shared_ptr<const Texture> Texture::Passing(int width, int height, std::vector<uint32_t> pixels) {
  auto made = std::make_shared<Texture>(width, height, [] { return HeldPixels(); });
  made->pixels_ = std::move(pixels);
  return made;
}

void Texture::ReadAhead() const {
  if (onDevice) return;
  if (fetch) return fetch(*this);
  Pixels();
  auto look = [held = pixels_] {
    constexpr size_t kPage = 4096 / sizeof(uint32_t);  // one look brings a whole page
    for (size_t i = 0; i < held.values.size(); i += kPage)
      static_cast<void>(*static_cast<const volatile uint32_t*>(&held.values[i]));
  };
  try {
    std::thread(look).detach();
  } catch (const std::system_error&) {  // no threads here: the pages come when they are drawn
  }
}

std::span<const uint32_t> Texture::Pixels() const {
  if (pixels_.values.empty()) {
    pixels_ = load_();
    // A damaged file shows as gaps, not as a crash.
    if (size_t count = static_cast<size_t>(width_) * height_; pixels_.values.size() < count) {
      std::vector<uint32_t> padded(count);
      std::ranges::copy(pixels_.values, padded.begin());
      pixels_ = std::move(padded);
    }
  }
  return pixels_.values;
}
