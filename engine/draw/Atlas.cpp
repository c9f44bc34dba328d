#include "engine/draw/Atlas.h"

#include <algorithm>
#include <unordered_map>

#include "engine/data/DamagedFile.h"
#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/AtlasPixels.h"
#include "engine/draw/Picture.h"

namespace {

constexpr int kLongest = 8192;  // more than some devices can draw from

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

bool IsFair(const PackedSprite& item) {
  auto lies = [](float value, float least, float most) { return value >= least && value <= most; };
  const std::vector<float>& b = item.border;
  return lies(item.width, 1e-3f, kLongest) && lies(item.height, 1e-3f, kLongest) &&
         lies(item.pivotX, -kLongest, kLongest) && lies(item.pivotY, -kLongest, kLongest) &&
         std::ranges::all_of(b, [](float width) { return width >= 0; }) && b[0] + b[2] <= item.width &&
         b[1] + b[3] <= item.height;
}

std::string folder;
std::map<std::string, std::shared_ptr<const Atlas>> atlases;

// Puppets ask for each of their parts in every picture.
struct TextHash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
std::unordered_map<std::string, SpritePtr, TextHash, std::equal_to<>> found;

}  // namespace

std::shared_ptr<const Atlas> Atlas::Load(const std::string& path) {
  auto text = Files::Read(path + ".json");
  if (!text) return nullptr;
  auto atlas = Read(path, *text, AtlasPixels::Size(path),
                    [=](size_t count) { return AtlasPixels::Read(path, count); }, {path});
  if (!atlas) DamagedFile::Tell(path);
  return atlas;
}

std::shared_ptr<const Atlas> Atlas::Read(const std::string& name, std::string_view index, size_t bytes,
                                         PixelReader readPixels, PixelFile file) {
  try {
    auto packed = FromJson<PackedAtlas>(index);
    if (packed.width < 0 || packed.height < 0 || std::max(packed.width, packed.height) > kLongest)
      throw JsonError("has no sound size");
    auto atlas = std::make_shared<Atlas>();
    size_t count = static_cast<size_t>(packed.width) * packed.height;
    if (bytes / sizeof(uint32_t) < count) throw JsonError("is cut short");
    auto texture = std::make_shared<const Texture>(
        packed.width, packed.height, [=] { return readPixels(count); }, std::move(file));
    for (PackedSprite& item : packed.sprites) {
      if (item.x < 0 || item.y < 0 || item.w < 1 || item.h < 1 || item.w > packed.width - item.x ||
          item.h > packed.height - item.y)
        throw JsonError(item.name + " lies outside");
      item.border.resize(4);
      if (!IsFair(item)) throw JsonError(item.name + " has no sound size");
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

void Atlas::ReadAhead() const {
  if (!sprites_.empty()) sprites_.begin()->second->texture->ReadAhead();
}

void Sprites::SetFolder(std::string path) {
  folder = std::move(path);
  atlases.clear();
  found.clear();
}

std::shared_ptr<const Atlas> Sprites::GetAtlas(const std::string& name) {
  auto known = atlases.find(name);
  if (known == atlases.end()) known = atlases.emplace(name, Atlas::Load(folder + "/" + name)).first;
  return known->second;
}
void Sprites::AddAtlas(const std::string& name, std::shared_ptr<const Atlas> atlas) {
  atlases[name] = std::move(atlas);
  found.clear();
}

SpritePtr Sprites::Find(std::string_view name) {
  if (name.empty()) return nullptr;
  if (auto known = found.find(name); known != found.end()) return known->second;
  size_t slash = name.rfind('/');
  auto atlas = GetAtlas(slash == name.npos ? "common" : std::string(name.substr(0, slash)));
  SpritePtr sprite = atlas ? atlas->Find(slash == name.npos ? name : name.substr(slash + 1)) : nullptr;
  if (sprite) found.emplace(name, sprite);
  return sprite;
}

SpritePtr Sprites::FromBytes(std::string_view bytes) {
  int width, height;
  std::vector<uint32_t> pixels = ReadPicture(bytes, width, height);
  if (pixels.empty()) return nullptr;
  auto sprite = std::make_shared<Sprite>();
  sprite->source = {0, 0, float(width), float(height)};
  sprite->size = {float(width), float(height)};
  sprite->texture = std::make_shared<const Texture>(width, height, std::move(pixels));
  return sprite;
}
