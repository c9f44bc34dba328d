#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "engine/sound/Sound.h"

class Atlas;
class Bundle;
struct AssetBundleConfig;

using AtlasPtr = std::shared_ptr<const Atlas>;

// Loads templates, atlases, sounds and map backgrounds, from the package or from a newer downloaded copy.
// Every load ends within its call, and what was loaded is kept for the rest of the run.
class AssetbundleLoader : public SingletonPersistent<AssetbundleLoader> {
 public:
  // Opens a bundle file, for features that have files of their own.
  void GetBundleFromPath(const std::string& path, Action<std::shared_ptr<const Bundle>> onLoaded,
                         Action<> onError = {});

  void LoadBundleUI(const std::string& uiName, Action<const Node*> onFinish, Action<> onError = {},
                    const AssetBundleConfig* row = nullptr);
  void LoadAtlas(const std::string& atlasName, Action<AtlasPtr> onFinish, Action<> onError = {},
                 const AssetBundleConfig* row = nullptr);
  void LoadBundleAtlas(const std::string& atlasName, Action<AtlasPtr> onFinish, Action<> onError) {
    LoadAtlas(atlasName, onFinish, onError);
  }
  void LoadAudioCommon(const std::string& bundleName, Action<> onError = {},
                       const AssetBundleConfig* row = nullptr);
  // A template from any downloaded bundle, such as an event popup. The folder lies within the data folder.
  void LoadAssetBundleCustom(const std::string& folderPath, const std::string& fileName,
                             const std::string& bundleName, Action<const Node*> onFinish,
                             Action<> onError = {});
  // The background of a restaurant's map; none when there is none. Only the latest is kept.
  void LoadMapTemplate(int mapId, Action<const Node*> onLoaded);
  void PreloadAssetBundle();

  void LoadChatAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("chat_atlas", onFinish); }
  void LoadCommonBundle(Action<AtlasPtr> onFinish) { LoadAtlas("common_atlas", onFinish); }
  void LoadAvtBundle(Action<AtlasPtr> onFinish) { LoadAtlas("user_avatar_atlas", onFinish); }
  void LoadShopAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("shop_atlas", onFinish); }
  void LoadNaviAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("navi_atlas", onFinish); }
  void LoadFashionAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("fashion_atlas", onFinish); }
  void LoadTeamEmblemAtlas(Action<AtlasPtr> onFinish) { LoadAtlas("team_emblem_atlas", onFinish); }

  // Never load anything: none for what was not loaded.
  AtlasPtr GetAtlas(const std::string& name) const;
  SoundClipPtr GetClip(const std::string& name) const;

 private:
  using TemplatePtr = std::shared_ptr<const Node>;
  static TemplatePtr TakeTemplate(const AssetBundleConfig& row, const std::string& downloaded);

  std::map<std::string, TemplatePtr> cacheUI_;
  std::map<std::string, AtlasPtr> cacheAtlas_;
  std::map<std::string, SoundClipPtr> cacheAudio_;
  int mapId_ = 0;  // whose background is kept
  TemplatePtr mapTemplate_;
};
