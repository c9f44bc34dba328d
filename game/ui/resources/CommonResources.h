#pragma once

#include <memory>
#include <string>

#include "engine/draw/Sprite.h"

class Atlas;

// Sprites by name from the atlases that many screens share. None for a missing atlas or sprite.
class CommonResources {
 public:
  static std::shared_ptr<const Atlas> LoadCommonAtlas();
  static std::shared_ptr<const Atlas> LoadShopAtlas();
  static std::shared_ptr<const Atlas> LoadFashionAtlas();
  static std::shared_ptr<const Atlas> LoadChatAtlas();
  static std::shared_ptr<const Atlas> LoadNaviAtlas();

  static SpritePtr GetSpriteCommonAtlas(const std::string& name);
  static SpritePtr GetSpriteShopAtlas(const std::string& name);
  static SpritePtr GetSpriteFashionAtlas(const std::string& name);
  static SpritePtr LoadIconCoin(int regionId);
  // These two never load: none until the start has loaded the atlas.
  static SpritePtr GetCommonAtlasSprite(const std::string& name);
  static SpritePtr GetTeamEmblemAtlasSprite(const std::string& name);

 private:
  static inline std::shared_ptr<const Atlas> atlasCommon;
};
