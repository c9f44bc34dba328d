#pragma once

#include <map>
#include <memory>

#include "engine/draw/Atlas.h"
#include "engine/object/Singleton.h"

class Bundle;

// Names of the effects of a level; each is a template of that name.
enum class EffectType { AddCoin, AddSmile, AddDish, Pudding, Combo3, Combo4, Combo5, Cupcake, Groceries };
inline constexpr const char* kEffectNames[] = {"AddCoin", "AddSmile", "AddDish", "Pudding",  "Combo3",
                                               "Combo4",  "Combo5",   "Cupcake", "Groceries"};

namespace GamePlay {

// Loads what the current restaurant is made of and hands it out: its kitchen, dishes, drawings and sounds.
// Restaurants 1 and 2 come with the game, the others, and newer copies of these, from downloaded packages.
class ResourceManager : public SingletonPersistent<ResourceManager> {
 public:
  std::shared_ptr<const Atlas> commonAtlas;      // kept for the whole run
  std::shared_ptr<const Atlas> atlasGamePlay;    // of the current restaurant
  std::shared_ptr<const Atlas> upgradeGamePlay;  // its pictures that change with upgrades
  static inline bool doneLoadAtlas = false, doneLoadUpgrade = false, doneLoadFood = false;

  void OnCreate() override;

  void LoadGeneralBundle();
  void LoadGamePlayResource();
  void LoadAtlasGameplay();
  void LoadUpgradeGameplay();
  void LoadBundleFood();
  void LoadAudioGameplay();
  static bool IsLoadGameplayComplete() { return doneLoadAtlas && doneLoadUpgrade && doneLoadFood; }
  void ClearCache();

  // The restaurant's kitchen; none, with a line in the log, when it is missing.
  std::shared_ptr<const Node> LoadFileGameplay();

  SpritePtr GetSpriteGameplay(const std::string& name) const {
    return atlasGamePlay ? atlasGamePlay->Find(name) : nullptr;
  }
  SpritePtr GetSpriteUpgrade(const std::string& name) const {
    return upgradeGamePlay ? upgradeGamePlay->Find(name) : nullptr;
  }
  SpritePtr GetSpriteCommon(const std::string& name) const {
    return commonAtlas ? commonAtlas->Find(name) : nullptr;
  }
  const std::shared_ptr<const Atlas>& GetCurrentUpgradeAtlas() const { return upgradeGamePlay; }

  // Templates by name; none when missing.
  const Node* LoadFoodObject(const std::string& foodName) const;
  const Node* LoadPlayer(const std::string& name) const;
  const Node* LoadEffectItem(EffectType type) const;
  const Node* LoadEffectByName(const std::string& name) const;

 private:
  static std::shared_ptr<const Bundle> OpenDownloaded(const std::string& file);
  static std::shared_ptr<const Atlas> LoadRestaurantAtlas(const std::string& kind);

  std::map<std::string, std::shared_ptr<const Node>, std::less<>> dicFood_;
  int loadedRes_ = 0;  // whose all that is
};

}  // namespace GamePlay
