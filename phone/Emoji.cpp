// The browser's own.
#include "engine/draw/Emoji.h"

#include <utf8proc.h>

#include "engine/draw/Pixels.h"

extern "C" {
int BrowserEmojiWidth(const char* text, int size);
void BrowserEmoji(const char* text, int size, int width, int height, int ascent, uint32_t* pixels);
}

bool Emoji::Has(char32_t letter) {
  constexpr char32_t kFirst = 0x2000, kSkins = 0x1F3FB, kLastSkin = 0x1F3FF;
  auto kind = utf8proc_get_property(static_cast<int32_t>(letter))->boundclass;
  return (letter >= kFirst && kind == UTF8PROC_BOUNDCLASS_EXTENDED_PICTOGRAPHIC) ||
         kind == UTF8PROC_BOUNDCLASS_REGIONAL_INDICATOR || (letter >= kSkins && letter <= kLastSkin);
}

int Emoji::Width(const std::string& text, int size) { return BrowserEmojiWidth(text.c_str(), size); }

Emoji Emoji::Draw(const std::string& text, int size) {
  Emoji made{Width(text, size), size * 5 / 4, size, {}};
  made.pixels.resize(static_cast<size_t>(made.width) * static_cast<size_t>(made.height));
  BrowserEmoji(text.c_str(), size, made.width, made.height, made.ascent, made.pixels.data());
  for (uint32_t& pixel : made.pixels) pixel = Times(pixel & 0xffffff, pixel >> 24) | (pixel & 0xff000000);
  return made;
}
