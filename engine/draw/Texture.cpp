#include "engine/draw/Texture.h"

Texture::Texture(int width, int height, std::vector<uint32_t> pixels)
    : width_(width), height_(height), pixels_(std::move(pixels)) {}

Texture::Texture(int width, int height, std::function<std::vector<uint32_t>()> load)
    : width_(width), height_(height), load_(std::move(load)) {}

Texture::~Texture() = default;

const std::vector<uint32_t>& Texture::Pixels() const {
  if (load_) {
    pixels_ = load_();
    load_ = nullptr;
  }
  pixels_.resize(static_cast<size_t>(width_) * height_);  // a damaged file shows as gaps, not as a crash
  return pixels_;
}
