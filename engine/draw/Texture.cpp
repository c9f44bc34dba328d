#include "engine/draw/Texture.h"

#include <algorithm>

HeldPixels::HeldPixels(std::vector<uint32_t> list) {
  auto kept = std::make_shared<const std::vector<uint32_t>>(std::move(list));
  values = *kept;
  holder = std::move(kept);
}

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : Texture(width, height, [held = HeldPixels(std::move(pixels))] { return held; }) {}

Texture::Texture(int width, int height, std::function<HeldPixels()> load)
    : width_(width), height_(height), load_(std::move(load)) {}

std::span<const uint32_t> Texture::Pixels() const {
  if (load_) {
    pixels_ = load_();
    load_ = nullptr;
    // A damaged file shows as gaps, not as a crash.
    if (size_t count = static_cast<size_t>(width_) * height_; pixels_.values.size() < count) {
      std::vector<uint32_t> padded(count);
      std::ranges::copy(pixels_.values, padded.begin());
      pixels_ = std::move(padded);
    }
  }
  return pixels_.values;
}
