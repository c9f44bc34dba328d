/*
 * Finds the atlases, dishes, kitchen and sounds of the current restaurant, first in its downloaded
 * package and otherwise among the files that come with the game. LoadGamePlayResource fills the
 * caches for the restaurant in currentRes, and the lookups by dish name then read from them; the
 * kitchen, customers and effects are fetched anew on each call. The static done flags keep a
 * loaded part from being loaded again, so they must be reset together with the caches. The map
 * music at the end uses the same loader for its clips.
 */
#include "game/gameplay/ResourceManager.h"

#include <filesystem>
#include <utility>

#include "engine/app/App.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/sound/Sound.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/ui/resources/AudioManager.h"

namespace GamePlay {

namespace {

std::string Number() { return std::to_string(GamePlayManager::currentRes); }

// A template that the screen files keep; whoever holds it need not care where it came from.
std::shared_ptr<const Node> BuiltIn(const std::string& path) {
  try {
    // Built on an empty owner, this pointer counts no references and deletes nothing, so the node
    // stays the property of the screen files.
    return {std::shared_ptr<const Node>(), ScreenFile::Find(path)};
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return nullptr;
  }
}

const Node* Named(const std::string& path) {
  // The shared pointer is gone after this line, but as it owns nothing the plain one stays good.
  const Node* found = BuiltIn(path).get();
  if (!found) Log::Error("template is missing: " + path);
  return found;
}

}  // namespace

void ResourceManager::OnCreate() {
  SingletonPersistent::OnCreate();
  // Only the instance that serves as the singleton loads; another copy would register the shared
  // atlas a second time.
  if (&Instance() == this) LoadGeneralBundle();
}

// The number goes on the end of the file name: "food" in restaurant 5 opens "food5" in that
// restaurant's folder. Callers take null as the sign to use the built-in files.
std::shared_ptr<const Bundle> ResourceManager::OpenDownloaded(const std::string& file) {
  if (!APIManager::CheckHotelIsDownloaded(GamePlayManager::currentRes)) return nullptr;
  return Bundle::Open(BundleGamePlayManager::GetHotelPath(GamePlayManager::currentRes) + "/" + file +
                      Number());
}

std::shared_ptr<const Atlas> ResourceManager::LoadRestaurantAtlas(const std::string& kind) {
  std::string name = kind + Number();
  auto bundle = OpenDownloaded(kind);
  if (!bundle) return Sprites::GetAtlas(name);
  auto atlas = bundle->FindAtlas(name);
  Sprites::AddAtlas(name, atlas);  // templates name its sprites
  return atlas;
}

void ResourceManager::LoadGeneralBundle() {
  constexpr const char* kName = "general";
  std::shared_ptr<const Bundle> newer;
  if (APIManager::CheckHasKeyDownloadGeneralData())
    newer = Bundle::Open(App::Settings().data + "/GamePlayData/General/" + kName);
  // A downloaded package without this atlas counts as none, and the built-in one is used.
  commonAtlas = newer ? newer->FindAtlas(kName) : nullptr;
  if (commonAtlas)
    Sprites::AddAtlas(kName, commonAtlas);  // templates name its sprites
  else
    commonAtlas = Sprites::GetAtlas(kName);
}

// The done flags don't tell which restaurant they were set for, so loadedRes_ has to. Calling this
// again for the same restaurant repeats only the parts that failed.
void ResourceManager::LoadGamePlayResource() {
  // The player may have travelled before the first level, when nobody has cleared up yet.
  if (std::exchange(loadedRes_, GamePlayManager::currentRes) != GamePlayManager::currentRes) ClearCache();
  LoadAtlasGameplay();
  LoadUpgradeGameplay();
  LoadBundleFood();
}

void ResourceManager::LoadAtlasGameplay() {
  if (doneLoadAtlas) return;
  atlasGamePlay = LoadRestaurantAtlas("atlas");
  // Stays false if nothing was found, so the next call tries again and IsLoadGameplayComplete
  // keeps saying no.
  doneLoadAtlas = atlasGamePlay != nullptr;
  for (const auto& atlas : {atlasGamePlay, Sprites::GetAtlas("customers")})
    if (atlas) atlas->ReadAhead();
}

void ResourceManager::LoadUpgradeGameplay() {
  if (doneLoadUpgrade) return;
  upgradeGamePlay = LoadRestaurantAtlas("upgrade");
  doneLoadUpgrade = upgradeGamePlay != nullptr;
}

void ResourceManager::LoadBundleFood() {
  if (doneLoadFood) return;
  if (auto bundle = OpenDownloaded("food")) {
    // Dishes are filed without this prefix, so "template/soup" is found as "soup", just like a
    // built-in file of that name.
    constexpr std::string_view kTemplate = "template/";
    for (const std::string& name : bundle->Names())
      if (name.starts_with(kTemplate))
        dicFood_[name.substr(kTemplate.size())] = bundle->Template(name.substr(kTemplate.size()));
  } else {
    std::string folder = "Kitchens/Restaurant" + Number() + "/foods";
    // With an error code to write to, opening a folder that is missing gives an empty listing
    // instead of an exception.
    std::error_code error;
    for (const auto& entry :
         std::filesystem::directory_iterator(App::Settings().content + "/screens/" + folder, error)) {
      std::string name = entry.path().stem().string();
      if (auto food = BuiltIn(folder + "/" + name)) dicFood_[name] = food;
    }
  }
  doneLoadFood = !dicFood_.empty();
}

void ResourceManager::LoadAudioGameplay() {
  // Not every restaurant has sounds of its own.
  std::vector<SoundClipPtr> clips;
  // The package is looked for first, so that a restaurant without one goes straight to the
  // built-in sounds. These also serve when the package holds no clips.
  if (Files::Exists(BundleGamePlayManager::GetHotelPath(GamePlayManager::currentRes) + "/sound" + Number()))
    if (auto bundle = OpenDownloaded("sound")) clips = bundle->Sounds();
  std::error_code error;
  if (clips.empty())
    for (const auto& entry : std::filesystem::directory_iterator(
             App::Settings().content + "/sounds/Restaurant" + Number(), error))
      clips.push_back(std::make_shared<const SoundClip>(entry.path().stem().string(), entry.path().string()));
  AudioManager::Instance().CacheAudioGameplay(clips);
}

// The flags must fall along with the pointers, or the load methods would return early and leave
// the atlases null. Plain pointers from LoadFoodObject own nothing and must not be used after
// this. The common atlas stays, as it belongs to no restaurant.
void ResourceManager::ClearCache() {
  atlasGamePlay = upgradeGamePlay = nullptr;
  doneLoadAtlas = doneLoadUpgrade = doneLoadFood = false;
  dicFood_.clear();
}

std::shared_ptr<const Node> ResourceManager::LoadFileGameplay() {
  std::string name = "gameplay" + Number();
  // Once a package opens, its answer is final and the built-in kitchen is not tried.
  if (auto bundle = OpenDownloaded("gameplay")) return bundle->Template(name);
  auto found = BuiltIn("Kitchens/Restaurant" + Number() + "/" + name);
  if (!found) Log::Error("the kitchen of restaurant " + Number() + " is missing");
  return found;
}

const Node* ResourceManager::LoadFoodObject(const std::string& foodName) const {
  auto found = dicFood_.find(foodName);
  if (found == dicFood_.end()) Log::Error("no such dish: " + foodName);
  return found == dicFood_.end() ? nullptr : found->second.get();
}
const Node* ResourceManager::LoadPlayer(const std::string& name) const {
  return Named("Kitchens/Customers/" + name);
}
const Node* ResourceManager::LoadEffectByName(const std::string& name) const {
  return Named("Kitchens/Effects/" + name);
}
const Node* ResourceManager::LoadEffectItem(EffectType type) const {
  // The type is used as an index, so the names must stand in the same order as the enum: Pudding
  // is 3 and picks the fourth name.
  return LoadEffectByName(kEffectNames[static_cast<int>(type)]);
}

}  // namespace GamePlay

void AudioManager::PlayMusicMap() {
  // The clips are exchanged only when the restaurant has changed, and before the check below,
  // which asks what the new ones contain.
  if (int current = GamePlay::GamePlayManager::currentRes; previousHotel_ != current) {
    ClearCacheAudioGameplay();
    GamePlay::ResourceManager::Instance().LoadAudioGameplay();
    previousHotel_ = current;
  }
  bool isDefault = !dicClipGamePlay_.contains(AudioConstant::Bg_Map);
  // Default music that is already playing runs on when the next restaurant has none of its own
  // either. A restaurant's own music starts afresh on each call.
  if (!isDefault || !isPlayMusicMapDefault_ || firstTimePlay_) {
    StopAll();
    PlayAudio(AudioConstant::Bg_Map);
    firstTimePlay_ = false;
  }
  isPlayMusicMapDefault_ = isDefault;
}
