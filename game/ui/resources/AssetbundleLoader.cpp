/*
 * Finds the table row for a name, decides between a downloaded file and the package's own copy,
 * and keeps the result in a cache under the row's bundleName. DownloadedCopy makes that decision
 * for screens, atlases, sounds and maps alike, by comparing the recorded version with a limit.
 * Results go to onFinish or onLoaded before the load returns, and a failed screen or atlas load
 * leaves an empty cache entry, so the next request tries again. PreloadAssetBundle fills the
 * caches ahead of use; GetAtlas and GetClip only read them.
 */
#include "game/ui/resources/AssetbundleLoader.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/download/AssetBundleConfig.h"
#include "game/core/download/DownloadManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableBundles.h"

COMPONENT(AssetbundleLoader);

static constexpr const char* KeyBundleUI = "BundleUI";  // one version for screens, atlases and sounds
static constexpr const char* KeyBundleRest = "bundle_res";
// The limit itself still counts as old: a recorded 10302999 leaves the package's copy in use,
// 10303000 is the first to replace it.
static constexpr int kOlderThanPackage = 10302999;

// The result points into the table's own vector, so it holds only while that vector is unchanged.
// Of several rows with one name the first wins.
static const AssetBundleConfig* FindRow(const std::vector<AssetBundleConfig>& rows, const std::string& name) {
  auto found =
      std::find_if(rows.begin(), rows.end(), [&](const auto& row) { return row.bundleName == name; });
  if (found != rows.end()) return &*found;
  Log::Error("k ton tai bundle " + name + " trong table_bundle_ui");
  return nullptr;
}

// The downloaded copy of a row if its version is above the given one; empty: the package's own counts.
static std::string DownloadedCopy(const AssetBundleConfig& row, const std::string& key, int above) {
  if (DataManager::Get().download.GetInt(key) <= above || row.downloadPath.empty()) return "";
  // Split at the last slash, "a/b/c" becomes folder "a/b" and file "c". A path without a slash has
  // no folder to look in and counts as not downloaded, as does a file that is gone from the disk.
  size_t slash = row.downloadPath.rfind('/');
  if (slash == std::string::npos) return "";
  auto path = DownloadManager::PlaceOf(row.downloadPath.substr(0, slash), row.downloadPath.substr(slash + 1));
  return path && Files::Exists(*path) ? *path : "";
}

// Without a slash rfind gives npos, and npos + 1 wraps round to 0, so a bare name comes back
// whole.
static std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

AssetbundleLoader::TemplatePtr AssetbundleLoader::TakeTemplate(const AssetBundleConfig& row,
                                                               const std::string& downloaded) {
  // If the bundle does not open or lacks the template, the package's copy is used. That one is
  // wrapped in a pointer sharing ownership with nothing, so dropping it deletes nothing, and it
  // still tests as false when no screen was found.
  if (auto bundle = downloaded.empty() ? nullptr : Bundle::Open(downloaded))
    if (TemplatePtr newer = bundle->Template(row.bundleName)) return newer;
  // The package's screens belong to the engine for the whole run. They also do where a download is damaged.
  return TemplatePtr(TemplatePtr(), ScreenFile::Find(row.localPath));
}

void AssetbundleLoader::GetBundleFromPath(const std::string& path,
                                          Action<std::shared_ptr<const Bundle>> onLoaded, Action<> onError) {
  auto bundle = Bundle::Open(path);
  bundle ? onLoaded(bundle) : onError();
}

void AssetbundleLoader::LoadBundleUI(const std::string& uiName, Action<const Node*> onFinish,
                                     Action<> onError, const AssetBundleConfig* row) {
  // A caller that already has the row, like PreloadAssetBundle, saves the search; uiName is then
  // not read.
  if (!row) row = FindRow(TableBundleUI::Get().ui, LastPart(uiName));
  if (!row) return onError();
  // A reference into a std::map stays valid when entries are added, so onFinish may load further
  // screens.
  TemplatePtr& cached = cacheUI_[row->bundleName];
  if (!cached) cached = TakeTemplate(*row, DownloadedCopy(*row, KeyBundleUI, kOlderThanPackage));
  cached ? onFinish(cached.get()) : onError();
}

void AssetbundleLoader::LoadAssetBundleCustom(const std::string& folderPath, const std::string& fileName,
                                              const std::string& bundleName, Action<const Node*> onFinish,
                                              Action<> onError) {
  // Shares cacheUI_ with LoadBundleUI: a bundleName loaded before is returned from there, whatever
  // folder and file are given now. Unlike there, the package is not tried.
  TemplatePtr& cached = cacheUI_[bundleName];
  if (!cached) {
    auto path = DownloadManager::PlaceOf(folderPath, fileName);
    auto bundle = path ? Bundle::Open(*path) : nullptr;
    if (bundle) cached = bundle->Template(bundleName);
  }
  cached ? onFinish(cached.get()) : onError();
}

void AssetbundleLoader::LoadAtlas(const std::string& atlasName, Action<AtlasPtr> onFinish, Action<> onError,
                                  const AssetBundleConfig* row) {
  // With an empty table neither callback runs; an unknown name in a filled table runs onError.
  if (!row && TableBundleUI::Get().atlas.empty()) return;
  if (!row) row = FindRow(TableBundleUI::Get().atlas, atlasName);
  if (!row) return onError();
  AtlasPtr& cached = cacheAtlas_[row->bundleName];
  if (!cached) {
    // Two names are in play: the cache goes by bundleName, the sprites by the last part of
    // localPath.
    std::string name = LastPart(row->localPath);
    std::string downloaded = DownloadedCopy(*row, KeyBundleUI, kOlderThanPackage);
    if (!downloaded.empty()) {
      auto bundle = Bundle::Open(downloaded);
      cached = bundle ? bundle->FindAtlas(row->bundleName) : nullptr;
      // Screens name its sprites too, and shall show the newer ones.
      if (cached) Sprites::AddAtlas(name, cached);
    }
    if (!cached) cached = Sprites::GetAtlas(name);
  }
  cached ? onFinish(cached) : onError();
}

void AssetbundleLoader::LoadAudioCommon(const std::string& bundleName, Action<> onError,
                                        const AssetBundleConfig* row) {
  if (!row && TableBundleUI::Get().audio.empty()) return;
  if (!row) row = FindRow(TableBundleUI::Get().audio, bundleName);
  if (!row) return onError();
  std::string downloaded = DownloadedCopy(*row, KeyBundleUI, kOlderThanPackage);
  if (downloaded.empty()) return;  // the package's sounds are found without loading
  auto bundle = Bundle::Open(downloaded);
  if (!bundle) return onError();
  // Kept by clip name, not bundle name, so a later bundle replaces a clip of the same name.
  for (const SoundClipPtr& clip : bundle->Sounds()) cacheAudio_[clip->name] = clip;
}

void AssetbundleLoader::LoadMapTemplate(int mapId, Action<const Node*> onLoaded) {
  const auto& rows = TableBundleUI::Get().mapBg;
  auto row =
      std::find_if(rows.begin(), rows.end(), [&](const auto& config) { return config.restId == mapId; });
  if (row == rows.end()) {
    Log::Error(rows.empty() ? "mapBgConfigs NULL" : "config NULL");
    return onLoaded(nullptr);
  }
  // Loads again for another map, or if the last try for this one found nothing.
  if (mapId_ != mapId || !mapTemplate_) {
    // The first restaurant is part of the package, which an old download must not replace.
    int above = mapId == 1 ? kOlderThanPackage : 0;
    // Map 3 has its version under "bundle_res3", where anything above 0 counts as downloaded.
    mapTemplate_ = TakeTemplate(*row, DownloadedCopy(*row, KeyBundleRest + std::to_string(mapId), above));
    mapId_ = mapId;
  }
  TemplatePtr kept = mapTemplate_;  // the callback may load another one
  onLoaded(kept.get());
}

void AssetbundleLoader::PreloadAssetBundle() {
  const TableBundleUI& table = TableBundleUI::Get();
  // Searched from the back, so this is the last row in the table that can be played now.
  auto newest = std::find_if(table.mapBg.rbegin(), table.mapBg.rend(),
                             [](const auto& row) { return RestDataManager::CanPlayNow(row.restId); });
  if (newest != table.mapBg.rend()) LoadMapTemplate(newest->restId, {});
  // Only the caches matter here, hence the empty callbacks, which must do nothing when called.
  for (const AssetBundleConfig& row : table.atlas)
    if (row.isCommon == 1) LoadAtlas(row.bundleName, {}, {}, &row);
  for (const AssetBundleConfig& row : table.ui)
    if (row.isCommon == 1) LoadBundleUI(row.bundleName, {}, {}, &row);
  for (const AssetBundleConfig& row : table.audio)
    if (row.isCommon == 1) LoadAudioCommon(row.bundleName, {}, &row);
}

// Takes the bundleName, and gives null both for an atlas never asked for and for one that failed
// to load.
AtlasPtr AssetbundleLoader::GetAtlas(const std::string& name) const {
  auto found = cacheAtlas_.find(name);
  return found == cacheAtlas_.end() ? nullptr : found->second;
}

SoundClipPtr AssetbundleLoader::GetClip(const std::string& name) const {
  auto found = cacheAudio_.find(name);
  // A downloaded clip goes before the package's sound of the same name.
  return found == cacheAudio_.end() ? Sound::Find(name) : found->second;
}
