#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/SpriteRenderer.h"
#include "engine/object/World.h"
#include "game/gameplay/items/ItemState.h"
#include "game/gameplay/items/Kitchen.h"

// How a kitchen looks follows what the player has upgraded. Each of these adjusts its node whenever it is
// shown.

// The places of a group: as many are in use as its upgrade gives. They start empty and are filled by
// producers.
class ActiveChildByUpgrade : public Component {
 public:
  std::string upgradeByConfigName;
  std::vector<Ref<Node>> listObject;  // all children if not given
  bool hideAllChildWhenStart = true;

  void OnCreate() override;
  void OnEnable() override;
  int Quantity() const { return Kitchen::Quantity(upgradeByConfigName); }

  FIELDS(ActiveChildByUpgrade, upgradeByConfigName, listObject, hideAllChildWhenStart)
};

// Hidden by its size until its upgrade is unlocked; it stays alive meanwhile.
class UnlockItemByConfig : public Component {
 public:
  std::string unlockItemBy;
  void OnCreate() override { restScale_ = node().Scale(); }
  void OnEnable() override;
  FIELDS(UnlockItemByConfig, unlockItemBy)

 private:
  Vec3 restScale_{1, 1, 1};
};

class ActiveItemByUpgrade : public Component {
 public:
  std::string upgradeConfig;
  int requireExactlyUpgradeLevel = -1;  // shown below this level; -1: from its unlocking on
  bool invert = false, activeInEndless = false;
  void OnCreate() override { restScale_ = node().Scale(); }
  void OnEnable() override;
  FIELDS(ActiveItemByUpgrade, upgradeConfig, requireExactlyUpgradeLevel, invert, activeInEndless)

 private:
  Vec3 restScale_{1, 1, 1};
};

// The following take what stands for the upgrade's level: "1=..." "3=..."; other levels keep the kitchen's
// own look.
class ActiveItemByLevelUpgrade : public Component {
 public:
  std::string upgradeConfig;
  Ref<Node> image;
  std::vector<AnimByUpgradeInfor> activeData;  // "2=true"
  void OnEnable() override;
  FIELDS(ActiveItemByLevelUpgrade, upgradeConfig, image, activeData)
};
class ChangeLayerByUpgrade : public Component {
 public:
  std::string upgradeConfig;
  Ref<SpriteRenderer> image;
  std::vector<AnimByUpgradeInfor> datas;  // "2=14"
  void OnEnable() override;
  FIELDS(ChangeLayerByUpgrade, upgradeConfig, image, datas)
};
class ChangePositionByUpgrade : public Component {
 public:
  std::string upgradeConfig;
  std::vector<AnimByUpgradeInfor> datas;  // "2=1.5:-0.4"
  void OnEnable() override;
  FIELDS(ChangePositionByUpgrade, upgradeConfig, datas)
};

// The state with which an item starts. Stands before the component that cooks it.
class StartAnimationOnCreate : public Component {
 public:
  std::string upgradeByConfig;
  bool ignoreTimePlay = false;
  std::vector<AnimByUpgradeInfor> data;
  void OnEnable() override;
  FIELDS(StartAnimationOnCreate, upgradeByConfig, ignoreTimePlay, data)
};

// Gives its node the picture of its upgrade level: one named "pan" shows "pan-2".
class PictureByUpgrade : public Component {
 public:
  bool loadFromAtlas = true;  // else from the atlas of upgrades
  std::string upgradeByConfigName;
  void OnCreate() override { startScale = node().Scale(); }
  FIELDS(PictureByUpgrade, loadFromAtlas, upgradeByConfigName)

 protected:
  virtual void InitItemData();
  Routine LoadWhenReady();  // once the restaurant's drawings are there
  Vec3 startScale{1, 1, 1};
};

// The same for each sprite below its node.
class LoadFoodImage : public PictureByUpgrade {
 public:
  std::string look;                 // the picture's name, if it is not the node's
  std::vector<std::string> except;  // nodes that keep their pictures
  void OnEnable() override { StartRoutine(LoadWhenReady()); }
  FIELDS(LoadFoodImage, look, except)

 protected:
  void InitItemData() override;
};

// The same for a dish in an order's bubble, which is only made when everything is there.
class LoadFoodBubble : public LoadFoodImage {
 public:
  void OnEnable() override { InitItemData(); }
};

// Hidden while its upgrade is locked.
class ResourceFile : public PictureByUpgrade {
 public:
  bool isUnlock = false;
  void OnEnable() override;
  FIELDS(ResourceFile)
};

// The same on the restaurant's picture on the map, where a bought upgrade is seen at once.
class ResourceItemMap : public PictureByUpgrade {
 public:
  bool invert = false;
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(ResourceItemMap, invert)

 private:
  void OnUpgrade(struct UpgradeUpdateUiEvent event);
};

// A word to whoever changes the kitchen. It does nothing.
class JustNote : public Component {
 public:
  std::string note;
  FIELDS(JustNote, note)
};

class ResetChildWhenStart : public Component {
 public:
  int maxChild = 0;
  void OnEnable() override;
  FIELDS(ResetChildWhenStart, maxChild)
};

class KeepAcrossScenes : public Component {
 public:
  void OnEnable() override { World::KeepThroughScenes(node()); }
};
