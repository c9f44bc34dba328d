#include "engine/draw/Surface.h"

std::vector<uint32_t> TakePixels(SDL_Surface* surface, int& width, int& height) {
  SDL_Surface* plain = surface ? SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(surface);
  width = plain ? plain->w : 0;
  height = plain ? plain->h : 0;
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(plain->pixels) +
                                                        static_cast<ptrdiff_t>(y) * plain->pitch);
    for (int x = 0; x < width; ++x) {
      uint32_t c = row[x], a = c >> 24, out = a << 24;
      for (int shift = 0; shift < 24; shift += 8) out |= ((c >> shift & 255) * a + 127) / 255 << shift;
      pixels[static_cast<size_t>(y) * width + x] = out;
    }
  }
  SDL_FreeSurface(plain);
  return pixels;
}
