/*
 * Finds sprites by name in atlases that the AssetbundleLoader supplies. The common atlas is held
 * here after its first successful load, the shop and fashion atlases are asked for at each call,
 * and the last two getters just look at what the loader already has.
 */
#include "game/ui/resources/CommonResources.h"

#include "engine/draw/Atlas.h"
#include "game/ui/resources/AssetbundleLoader.h"

static AtlasPtr Load(const char* name) {
  AtlasPtr loaded;
  // The result is what the callback has delivered by the time LoadAtlas returns; without that it
  // stays null.
  AssetbundleLoader::Instance().LoadAtlas(name, [&](AtlasPtr atlas) { loaded = atlas; });
  return loaded;
}

static SpritePtr Find(const AtlasPtr& atlas, const std::string& name) {
  return atlas ? atlas->Find(name) : nullptr;
}

AtlasPtr CommonResources::LoadCommonAtlas() { return Load("common_atlas"); }
AtlasPtr CommonResources::LoadShopAtlas() { return Load("shop_atlas"); }
AtlasPtr CommonResources::LoadFashionAtlas() { return Load("fashion_atlas"); }
AtlasPtr CommonResources::LoadChatAtlas() { return Load("chat_atlas"); }
AtlasPtr CommonResources::LoadNaviAtlas() { return Load("navi_atlas"); }

SpritePtr CommonResources::GetSpriteCommonAtlas(const std::string& name) {
  // A failed load leaves this null, so the next call tries again.
  if (!atlasCommon) atlasCommon = LoadCommonAtlas();
  return Find(atlasCommon, name);
}

SpritePtr CommonResources::GetSpriteShopAtlas(const std::string& name) { return Find(LoadShopAtlas(), name); }
SpritePtr CommonResources::GetSpriteFashionAtlas(const std::string& name) {
  return Find(LoadFashionAtlas(), name);
}

SpritePtr CommonResources::LoadIconCoin(int regionId) {
  return GetSpriteCommonAtlas("coin" + std::to_string(regionId));
}

SpritePtr CommonResources::GetCommonAtlasSprite(const std::string& name) {
  return Find(AssetbundleLoader::Instance().GetAtlas("common_atlas"), name);
}

SpritePtr CommonResources::GetTeamEmblemAtlasSprite(const std::string& name) {
  return Find(AssetbundleLoader::Instance().GetAtlas("team_emblem_atlas"), name);
}
