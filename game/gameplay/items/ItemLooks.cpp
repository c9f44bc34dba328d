/*
 * Fits kitchen items to the current level and upgrades: which parts show, in what order and place,
 * with which animation and sprite. Most of this happens on enabling, from the unlock and upgrade
 * levels that Kitchen gives or from the entry that ItemState::ForLevel picks. Sprites come later,
 * as LoadWhenReady waits for ResourceManager before it calls InitItemData. Where a node is hidden
 * by a scale of zero it stays active, so its components can go on with their work.
 */
#include "game/gameplay/items/ItemLooks.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/items/ShowFoodTimer.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/LevelManager.h"

COMPONENT(ActiveChildByUpgrade);
COMPONENT(UnlockItemByConfig);
COMPONENT(ActiveItemByUpgrade);
COMPONENT(ActiveItemByLevelUpgrade);
COMPONENT(ChangeLayerByUpgrade);
COMPONENT(ChangePositionByUpgrade);
COMPONENT(StartAnimationOnCreate);
COMPONENT(LoadFoodImage);
COMPONENT(LoadFoodBubble);
COMPONENT(ResourceFile);
COMPONENT(ResourceItemMap);
COMPONENT(JustNote);
COMPONENT(ResetChildWhenStart);
COMPONENT(KeepAcrossScenes);

using GamePlay::GamePlayManager;
using GamePlay::ResourceManager;

// The upgrade level is part of the sprite's name: "bun" at level 2 asks for "bun-2".
static SpritePtr PictureOf(const std::string& name, const std::string& config, bool fromAtlas) {
  std::string wanted = name + "-" + std::to_string(Kitchen::UpgradeLevel(config));
  return fromAtlas ? ResourceManager::Instance().GetSpriteGameplay(wanted)
                   : ResourceManager::Instance().GetSpriteUpgrade(wanted);
}

static void SetPicture(Node& node, const SpritePtr& sprite) {
  if (auto* world = node.GetComponent<SpriteRenderer>()) world->SetSprite(sprite);
  if (auto* image = node.GetComponent<Image>()) image->SetSprite(sprite);
}

void ActiveChildByUpgrade::OnCreate() {
  // A list that was given is kept. An empty one is filled with the children once, so those added
  // later are not switched by OnEnable.
  if (listObject.empty())
    for (Node* child : node().children()) listObject.push_back(child);
}

void ActiveChildByUpgrade::OnEnable() {
  bool unlocked = Kitchen::IsUnlocked(upgradeByConfigName);
  // With a quantity of 2 and four children, the first two show once the upgrade is unlocked and
  // the others are switched off. hideAllChildWhenStart switches off all four in any case.
  for (int i = 0; i < static_cast<int>(listObject.size()); ++i)
    listObject[static_cast<size_t>(i)]->SetActive(!hideAllChildWhenStart && unlocked && i < Quantity());
}

void UnlockItemByConfig::OnEnable() {
  node().SetScale(Kitchen::IsUnlocked(unlockItemBy) ? restScale_ : Vec3{0, 0, 0});
}

void ActiveItemByUpgrade::OnEnable() {
  int unlock = Kitchen::UnlockLevel(upgradeConfig);
  // An unlock level of -1 shows the item without any condition. Otherwise, an unlock level of 5
  // shows it from level 5 on; but if requireExactlyUpgradeLevel is 2, say, the current level plays
  // no part and it shows while the upgrade level is below 2.
  bool shown = unlock == -1 || (requireExactlyUpgradeLevel == -1
                                    ? GamePlayManager::currentLevel >= unlock
                                    : Kitchen::UpgradeLevel(upgradeConfig) < requireExactlyUpgradeLevel);
  // Endless play can only add to what is shown; invert is applied after it and turns the whole
  // result round.
  if (GamePlayManager::IsEndless()) shown = shown || activeInEndless;
  node().SetScale(shown != invert ? restScale_ : Vec3{0, 0, 0});
}

void ActiveItemByLevelUpgrade::OnEnable() {
  // Any text other than "true" switches the image off, while a missing entry leaves it as it was.
  if (auto* data = ItemState::ForLevel(activeData, upgradeConfig); data && image)
    image->SetActive(data->anim == "true");
}
void ChangeLayerByUpgrade::OnEnable() {
  if (auto* data = ItemState::ForLevel(datas, upgradeConfig); data && image)
    image->SetOrder(ParseValue<int>(data->anim));
}
void ChangePositionByUpgrade::OnEnable() {
  auto* data = ItemState::ForLevel(datas, upgradeConfig);
  if (!data) return;
  // The place is written with a colon, so "120:-40" becomes "120 -40" before it is read as two
  // numbers.
  std::string place = data->anim;
  std::ranges::replace(place, ':', ' ');
  node().SetLocalPosition(ParseValue<Vec2>(place));
}

void StartAnimationOnCreate::OnEnable() {
  if (!ItemState::Has(node())) return;
  const AnimByUpgradeInfor* start = ItemState::ForLevel(data, upgradeByConfig);
  if (!start)
    return Log::Error("null anim upgradeLevel " + std::to_string(Kitchen::UpgradeLevel(upgradeByConfig)) +
                      " this.name " + name());
  auto* skeleton = GetComponent<SkeletonController>();
  auto* timer = GetComponent<ShowFoodTimer>();
  // Here the start animation is spread over the timer's time; during a lesson, among other cases,
  // the state is set directly instead.
  if (skeleton && !GetComponent<CollectionItem>() && timer && !GamePlay::TutorialController::hasTut &&
      !ignoreTimePlay)
    skeleton->PlayAnim(start->anim, timer->GetTimePlay());
  else
    ItemState::Set(node(), start->anim);
}

Routine PictureByUpgrade::LoadWhenReady() {
  if (!ResourceManager::IsLoadGameplayComplete())
    co_await Until([] { return ResourceManager::IsLoadGameplayComplete(); });
  InitItemData();
}
void PictureByUpgrade::InitItemData() {
  // If no sprite is found, the node keeps the picture it has.
  if (SpritePtr sprite = PictureOf(name(), upgradeByConfigName, loadFromAtlas)) SetPicture(node(), sprite);
}

void LoadFoodImage::InitItemData() {
  node().Visit([&](Node& part) {
    if ((!part.GetComponent<SpriteRenderer>() && !part.GetComponent<Image>()) ||
        std::ranges::find(except, part.name) != except.end())
      return;
    // A given look replaces the names of all the parts, so they all get the same picture.
    std::string picture = look.empty() ? part.name : look, config = upgradeByConfigName;
    // "bun_top" follows the upgrade "bun" if it has none of its own.
    if (config.empty()) config = Kitchen::Row(picture) ? picture : picture.substr(0, picture.find('_'));
    // The picture keeps its full name and only the level comes from the upgrade: "bun_top" without
    // a row of its own, with "bun" at level 2, asks for "bun_top-2".
    if (SpritePtr sprite = PictureOf(picture, config, loadFromAtlas)) SetPicture(part, sprite);
  });
}

void ResourceFile::OnEnable() {
  int unlock = Kitchen::UnlockLevel(upgradeByConfigName);
  // An item without an unlock level is shown below, yet isUnlock stays false for it.
  isUnlock = unlock != -1 && Kitchen::IsUnlocked(upgradeByConfigName);
  node().SetScale(unlock == -1 || isUnlock ? startScale : Vec3{0, 0, 0});
  StartRoutine(LoadWhenReady());
}

void ResourceItemMap::OnEnable() {
  EventManager::Subscribe(this, &ResourceItemMap::OnUpgrade);
  int unlock = Kitchen::UnlockLevel(upgradeByConfigName);
  // The next level to be played decides here, not the current one: an unlock level of 5 is reached
  // as soon as level 5 is next.
  bool unlocked = unlock == -1 || LevelManager::GetNextLevelPlay(GamePlayManager::currentRes) >= unlock;
  // With invert set, an item without an unlock level is hidden, since -1 counts as unlocked.
  node().SetScale(unlocked != invert ? startScale : Vec3{0, 0, 0});
  StartRoutine(LoadWhenReady());
}
void ResourceItemMap::OnDisable() { EventManager::Unsubscribe(this, &ResourceItemMap::OnUpgrade); }
void ResourceItemMap::OnUpgrade(UpgradeUpdateUiEvent event) {
  // The sprite's name contains the upgrade level, so the picture is fetched again after an
  // upgrade; the scale stays as OnEnable set it.
  if (event.configName == upgradeByConfigName) InitItemData();
}

void ResetChildWhenStart::OnEnable() {
  // maxChild may exceed the number of children, so the smaller of the two is the limit. Children
  // beyond it keep their state.
  for (int i = 0; i < std::min(maxChild, node().ChildCount()); ++i) node().Child(i)->SetActive(false);
}
