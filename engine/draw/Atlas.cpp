#include "engine/draw/Atlas.h"

#include <SDL_image.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Surface.h"

namespace {

// One line of an atlas's index.
struct PackedSprite {
  std::string name;
  int x = 0, y = 0, w = 0, h = 0;
  float width = 0, height = 0, pivotX = 0.5f, pivotY = 0.5f;
  std::vector<float> border, trimmed;
  FIELDS(PackedSprite, name, x, y, w, h, width, height, pivotX, pivotY, border, trimmed)
};
struct PackedAtlas {
  int width = 0, height = 0;
  std::vector<PackedSprite> sprites;
  FIELDS(PackedAtlas, width, height, sprites)
};

HeldPixels MapPixels(const std::string& path, size_t count) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    Log::Error("atlas is missing: " + path);
    return {};
  }
  struct stat about {};
  size_t held =
      fstat(file, &about) == 0 ? std::min(count, static_cast<size_t>(about.st_size) / sizeof(uint32_t)) : 0;
  if (held < count) Log::Error("atlas is cut short: " + path);
  HeldPixels pixels = HeldPixels::Map(file, held);
  close(file);
  return pixels;
}

std::string folder;
std::map<std::string, std::shared_ptr<const Atlas>> atlases;

}  // namespace

std::shared_ptr<const Atlas> Atlas::Load(const std::string& path) {
  auto text = Files::Read(path + ".json");
  if (!text) return nullptr;
  return Read(path, *text, [=](size_t count) { return MapPixels(path + ".rgba", count); });
}

std::shared_ptr<const Atlas> Atlas::Read(const std::string& name, std::string_view index,
                                         PixelReader readPixels) {
  try {
    auto packed = FromJson<PackedAtlas>(index);
    constexpr int kLongest = 16384;
    if (packed.width < 0 || packed.height < 0 || std::max(packed.width, packed.height) > kLongest)
      throw JsonError("has no sound size");
    auto atlas = std::make_shared<Atlas>();
    size_t count = static_cast<size_t>(packed.width) * packed.height;
    auto texture =
        std::make_shared<const Texture>(packed.width, packed.height, [=] { return readPixels(count); });
    for (PackedSprite& item : packed.sprites) {
      if (item.x < 0 || item.y < 0 || item.w < 1 || item.h < 1 || item.w > packed.width - item.x ||
          item.h > packed.height - item.y)
        throw JsonError(item.name + " lies outside");
      item.border.resize(4);
      item.trimmed.resize(4);
      for (float edge : item.trimmed)
        if (!(edge >= 0 && edge <= kLongest)) throw JsonError(item.name + " has no sound size");
      Border trimmed{item.trimmed[0], item.trimmed[1], item.trimmed[2], item.trimmed[3]};
      auto sprite = std::make_shared<Sprite>(Sprite{
          item.name,
          texture,
          Rect{float(item.x) - trimmed.left, float(item.y) - trimmed.top,
               float(item.w) + trimmed.left + trimmed.right, float(item.h) + trimmed.top + trimmed.bottom},
          {item.width, item.height},
          {item.pivotX, item.pivotY},
          {item.border[0], item.border[1], item.border[2], item.border[3]},
          trimmed});
      atlas->sprites_.emplace(item.name, std::move(sprite));
    }
    return atlas;
  } catch (const std::exception& error) {
    Log::Error("atlas " + name + ": " + error.what());
    return nullptr;
  }
}

SpritePtr Atlas::Find(std::string_view name) const {
  auto found = sprites_.find(name);
  return found == sprites_.end() ? nullptr : found->second;
}

void Sprites::SetFolder(std::string path) {
  folder = std::move(path);
  atlases.clear();
}

std::shared_ptr<const Atlas> Sprites::GetAtlas(const std::string& name) {
  auto found = atlases.find(name);
  if (found == atlases.end()) found = atlases.emplace(name, Atlas::Load(folder + "/" + name)).first;
  return found->second;
}
void Sprites::AddAtlas(const std::string& name, std::shared_ptr<const Atlas> atlas) {
  atlases[name] = std::move(atlas);
}
void Sprites::DropAtlas(const std::string& name) { atlases.erase(name); }

SpritePtr Sprites::Find(std::string_view name) {
  if (name.empty()) return nullptr;
  size_t slash = name.rfind('/');
  auto atlas = GetAtlas(slash == name.npos ? "common" : std::string(name.substr(0, slash)));
  return atlas ? atlas->Find(slash == name.npos ? name : name.substr(slash + 1)) : nullptr;
}

SpritePtr Sprites::FromBytes(std::string_view bytes) {
  int width, height;
  std::vector<uint32_t> pixels = TakePixels(
      IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), width, height);
  if (pixels.empty()) return nullptr;
  auto sprite = std::make_shared<Sprite>();
  sprite->source = {0, 0, float(width), float(height)};
  sprite->size = {float(width), float(height)};
  sprite->texture = std::make_shared<const Texture>(width, height, std::move(pixels));
  return sprite;
}
