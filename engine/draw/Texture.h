#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

// Pixels and whatever keeps them: a list, or a file that is mapped into memory.
struct HeldPixels {
  HeldPixels() = default;
  HeldPixels(std::vector<uint32_t> list);
  HeldPixels(std::span<const uint32_t> values, std::shared_ptr<const void> holder)
      : values(values), holder(std::move(holder)) {}

  // So many from an open file, which may be closed afterwards. Mapped, not read: of a large atlas, only what
  // is drawn ever comes into memory. None when that fails.
  static HeldPixels Map(int file, size_t count, int64_t offset = 0);

  std::span<const uint32_t> values;
  std::shared_ptr<const void> holder;
};

// Where a texture's pixels lie, for devices that fetch them by themselves: beside an atlas's index, whose
// path is given without an ending, or somewhere in a larger file.
struct PixelFile {
  std::string path;
  int64_t offset = 0;
};

// A picture's pixels, red, green, blue, alpha, with colours already multiplied by alpha. Read when first
// drawn, or ahead of that.
class Texture {
 public:
  Texture(int width, int height, std::vector<uint32_t> pixels);
  // One that whoever uses it makes anew when the device has lost it: its pixels are not kept beside.
  static std::shared_ptr<const Texture> Passing(int width, int height, std::vector<uint32_t> pixels);
  Texture(int width, int height, std::function<HeldPixels()> load, PixelFile file = {});

  int width() const { return width_; }
  int height() const { return height_; }
  std::span<const uint32_t> Pixels() const;
  void ReadAhead() const;                 // see Atlas
  void Release() const { pixels_ = {}; }  // until they are asked for again
  const PixelFile& file() const { return file_; }

  // Set by a device that fetches pixels by itself.
  static inline std::function<void(const Texture&)> fetch;

  // What the renderers keep for this picture; destroyed with it.
  mutable std::shared_ptr<void> onDevice, inMemory;

 private:
  int width_, height_;
  mutable HeldPixels pixels_;
  std::function<HeldPixels()> load_;
  PixelFile file_;
};

using TexturePtr = std::shared_ptr<const Texture>;
