#include "engine/draw/Emoji.h"

#include <SDL_ttf.h>

#include <algorithm>

#include "engine/draw/Letters.h"
#include "engine/draw/Pixels.h"

static constexpr int kSize = 109;  // the only one that the font has

static TTF_Font* Font() {
  static TTF_Font* font = OpenFontFile("NotoColorEmoji.ttf", kSize);
  return font;
}

static int ToSize(int length, int size) { return std::max(1, length * size / kSize); }

bool Emoji::Has(char32_t letter) {
  constexpr char32_t kFirst = 0x2000;  // before it stand digits, which are part of some
  return letter >= kFirst && Font() && TTF_GlyphIsProvided32(Font(), letter);
}

int Emoji::Width(const std::string& text, int size) {
  int width = 0;
  if (Font()) TTF_SizeUTF8(Font(), text.c_str(), &width, nullptr);
  return ToSize(width, size);
}

// Each pixel is the mean of those that it covers in the font's picture.
Emoji Emoji::Draw(const std::string& text, int size) {
  SDL_Surface* drawn = Font() ? TTF_RenderUTF8_Blended(Font(), text.c_str(), {255, 255, 255, 255}) : nullptr;
  if (!drawn) return {};
  Emoji made{ToSize(drawn->w, size), ToSize(drawn->h, size), ToSize(TTF_FontAscent(Font()), size), {}};
  made.pixels.reserve(static_cast<size_t>(made.width) * static_cast<size_t>(made.height));
  auto from = [](int at, int size, int whole) { return at * whole / size; };
  auto to = [](int at, int size, int whole) {
    return std::max((at + 1) * whole / size, at * whole / size + 1);
  };
  for (int y = 0; y < made.height; ++y)
    for (int x = 0; x < made.width; ++x) {
      uint32_t sums[4] = {}, count = 0;
      for (int row = from(y, made.height, drawn->h); row < to(y, made.height, drawn->h); ++row) {
        auto* pixels = reinterpret_cast<const uint32_t*>(static_cast<const char*>(drawn->pixels) +
                                                         static_cast<ptrdiff_t>(row) * drawn->pitch);
        for (int i = from(x, made.width, drawn->w); i < to(x, made.width, drawn->w); ++i, ++count)
          for (int part = 0; part < 4; ++part) sums[part] += pixels[i] >> 8 * part & 255;
      }
      for (uint32_t& sum : sums) sum /= count;
      made.pixels.push_back(sums[2] | sums[1] << 8 | sums[0] << 16 | sums[3] << 24);
    }
  SDL_FreeSurface(drawn);
  return made;
}
