#include "engine/draw/Picture.h"

#include <SDL_image.h>

#include <optional>
#include <string>

#include "engine/draw/Surface.h"

// The libraries that read pictures believe what they are told: a cut one may keep them busy for ever, and a
// few bytes may ask for gigabytes. So the bytes are looked through first.

namespace {

constexpr int64_t kMostPixels = 2048 * 2048;
constexpr int kMostScans =
    100;  // of a picture that comes sharper and sharper; each costs as much as the first

// A number of so many bytes, the highest first. Zeros follow the end.
int64_t Number(std::string_view bytes, size_t at, int count) {
  int64_t number = 0;
  for (int i = 0; i < count; ++i, ++at)
    number = number << 8 | (at < bytes.size() ? static_cast<unsigned char>(bytes[at]) : 0);
  return number;
}

bool IsFair(int64_t width, int64_t height) {
  return width > 0 && height > 0 && width <= kMostPixels && height <= kMostPixels / width;
}

// The same picture without notes, colour profiles and the like, which may unpack to any size. None for one
// that is cut or too large.
std::optional<std::string> PlainPng(std::string_view bytes) {
  constexpr size_t kFrame = 12;  // of a part: its length, its name, and a sum after its content
  std::string plain(bytes.substr(0, 8));
  for (size_t at = 8; at + kFrame <= bytes.size();) {
    auto size = static_cast<size_t>(Number(bytes, at, 4));
    if (size > bytes.size() - at - kFrame) return std::nullopt;
    std::string_view name = bytes.substr(at + 4, 4), part = bytes.substr(at, size + kFrame);
    if ((at == 8) != (name == "IHDR")) return std::nullopt;
    if (at == 8 && !IsFair(Number(part, 8, 4), Number(part, 12, 4))) return std::nullopt;
    if (name == "IHDR" || name == "PLTE" || name == "tRNS" || name == "IDAT" || name == "IEND") plain += part;
    if (name == "IEND") return plain;
    at += part.size();
  }
  return std::nullopt;
}

bool IsWholeJpeg(std::string_view bytes) {
  constexpr std::string_view kEnd = "\xff\xd9", kScan = "\xff\xda";
  bool isFair = false;
  for (size_t at = 2; at + 4 <= bytes.size() && bytes[at] == '\xff';) {
    int64_t kind = Number(bytes, at + 1, 1);
    // Those that describe the picture; the others of this range are tables.
    if (kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc)
      isFair = IsFair(Number(bytes, at + 7, 2), Number(bytes, at + 5, 2));
    if (bytes.substr(at, 2) == kScan) {
      int scans = 0;
      for (size_t scan = at; scan != bytes.npos; scan = bytes.find(kScan, scan + 2)) ++scans;
      return isFair && scans <= kMostScans && bytes.find(kEnd, at) != bytes.npos;
    }
    at += 2 + static_cast<size_t>(Number(bytes, at + 2, 2));
  }
  return false;
}

SDL_Surface* Decode(std::string_view bytes) {
  auto reader = [](std::string_view from) {
    return SDL_RWFromConstMem(from.data(), static_cast<int>(from.size()));
  };
  SDL_Surface* surface = nullptr;
  SDL_RWops* source = nullptr;
  if (bytes.starts_with("\x89PNG\r\n\x1a\n")) {
    if (auto plain = PlainPng(bytes)) surface = IMG_LoadPNG_RW(source = reader(*plain));
  } else if (bytes.starts_with("\xff\xd8") && IsWholeJpeg(bytes)) {
    surface = IMG_LoadJPG_RW(source = reader(bytes));
  }
  if (source) SDL_RWclose(source);
  return surface;
}

}  // namespace

std::vector<uint32_t> ReadPicture(std::string_view bytes, int& width, int& height) {
  return TakePixels(Decode(bytes), width, height);
}
