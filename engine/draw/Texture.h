#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

// A picture's pixels, red, green, blue, alpha, with colours already multiplied by alpha. Read when first drawn, so
// that a game without a window never loads any.
class Texture {
 public:
  Texture(int width, int height, std::vector<uint32_t> pixels);
  Texture(int width, int height, std::function<std::vector<uint32_t>()> load);
  ~Texture();

  int width() const { return width_; }
  int height() const { return height_; }
  const std::vector<uint32_t>& Pixels() const;

  // What the renderers keep for this picture; destroyed with it.
  mutable std::shared_ptr<void> onDevice, inMemory;

 private:
  int width_, height_;
  mutable std::vector<uint32_t> pixels_;
  mutable std::function<std::vector<uint32_t>()> load_;
};

using TexturePtr = std::shared_ptr<const Texture>;
