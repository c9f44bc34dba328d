#pragma once

#include <memory>
#include <string>

#include "engine/object/Singleton.h"

class Atlas;
struct AssetBundleConfig;

using AtlasPtr = std::shared_ptr<const Atlas>;

// Loads templates, atlases, sounds and map backgrounds, from the package or from a newer downloaded copy.
// Every load ends within its call.
class AssetbundleLoader : public SingletonPersistent<AssetbundleLoader> {
 public:
  void LoadBundleUI(const std::string& uiName, Action<const Node*> onFinish, Action<> onError = {},
                    const AssetBundleConfig* row = nullptr);
  void LoadAtlas(const std::string& atlasName, Action<AtlasPtr> onFinish, Action<> onError = {},
                 const AssetBundleConfig* row = nullptr);
  void LoadBundleAtlas(const std::string& atlasName, Action<AtlasPtr> onFinish, Action<> onError) {
    LoadAtlas(atlasName, onFinish, onError);
  }
  void LoadAudioCommon(const std::string& bundleName, Action<> onError = {},
                       const AssetBundleConfig* row = nullptr);
  // A template from any bundle file, such as a downloaded event popup.
  void LoadAssetBundleCustom(const std::string& folderPath, const std::string& fileName,
                             const std::string& bundleName, Action<const Node*> onFinish,
                             Action<> onError = {});
  // The background of a restaurant's map; none when there is none.
  void LoadMapTemplate(int mapId, Action<const Node*> onLoaded);
  void PreloadAssetBundle();

  void LoadChatAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("chat_atlas", onFinish); }
  void LoadCommonBundle(Action<AtlasPtr> onFinish) { LoadAtlas("common_atlas", onFinish); }
  void LoadAvtBundle(Action<AtlasPtr> onFinish) { LoadAtlas("user_avatar_atlas", onFinish); }
  void LoadShopAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("shop_atlas", onFinish); }
  void LoadNaviAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("navi_atlas", onFinish); }
  void LoadFashionAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("fashion_atlas", onFinish); }
  void LoadTeamEmblemAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("team_emblem_atlas", onFinish); }
};
