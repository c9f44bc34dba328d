#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"

// A set of sprites packed into one picture. Sprites stay usable after their atlas is let go.
class Atlas {
 public:
  // From a file that the pack tool wrote, without its ending; none when it is missing or damaged.
  static std::shared_ptr<const Atlas> Load(const std::string& path);
  // From an index and a function that gives so many pixels when they are first drawn. `bytes` is how much
  // there is of them; an atlas that promises more is refused.
  using PixelReader = std::function<HeldPixels(size_t count)>;
  static std::shared_ptr<const Atlas> Read(const std::string& name, std::string_view index, size_t bytes,
                                           PixelReader readPixels, PixelFile file = {});

  SpritePtr Find(std::string_view name) const;
  // Fetches its pixels beside the game, so that the first picture that shows them need not wait for the disk.
  void ReadAhead() const;
  const std::map<std::string, SpritePtr, std::less<>>& sprites() const { return sprites_; }

 private:
  std::map<std::string, SpritePtr, std::less<>> sprites_;
};

// The sprites that screens name. "shop/bag" means the sprite "bag" of the atlas "shop", which is loaded when
// first asked for; a plain name is looked up in the atlas "common".
class Sprites {
 public:
  static void SetFolder(std::string folder);  // where the packed atlases are
  static std::shared_ptr<const Atlas> GetAtlas(const std::string& name);
  static void AddAtlas(const std::string& name, std::shared_ptr<const Atlas> atlas);
  static SpritePtr Find(std::string_view name);
  static SpritePtr FromBytes(std::string_view pngOrJpeg);
};
