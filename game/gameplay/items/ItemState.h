#pragma once

#include "engine/effects/Puppet.h"
#include "engine/time/Tween.h"

class InteractToServe;

// A state and what is seen in it: "cooked=patty_done,steam".
struct CollectionItemData {
  std::string stateName;
  std::vector<std::string> items;  // names of nodes below the item
  FIELDS(CollectionItemData, stateName, items)
  static CollectionItemData FromText(std::string_view text);
};

// An item whose state is a group of visible things.
class CollectionItem : public Component {
 public:
  std::vector<CollectionItemData> states;
  bool zoomFxWhenSetAnim = false;
  std::string currentAnim;

  void OnCreate() override;
  void OnDisable() override { Reset(); }

  // A state that the item does not have shows nothing and changes nothing.
  void SetAnim(const std::string& anim);
  const std::string& GetCurrentAnim() const { return currentAnim; }
  void HideAllState();
  void ZoomFx();
  void Reset();

  FIELDS(CollectionItem, states, zoomFxWhenSetAnim)

 private:
  std::vector<std::vector<Ref<Node>>> shown_;  // for each state
  Vec3 startScale_;
  Tween mySequence_;
};

// An item whose state is the movement of its puppet.
class SkeletonController : public Component {
 public:
  OptionalRef<Puppet> skeAnimation;

  void SetAnim(const std::string& anim);
  void PlayAnim(const std::string& anim, float seconds);  // stretched to last exactly so long
  void Pause();
  void UnPause();
  std::string GetCurrentAnim() const { return skeAnimation ? skeAnimation->CurrentAnimation() : ""; }

  FIELDS(SkeletonController, skeAnimation)

 private:
  bool CheckToSetSkeleton();
  float previousTimeScale_ = 1;
};

// The state that an item takes, by the level of an upgrade: "1=empty", "2=empty2".
struct AnimByUpgradeInfor {
  int upgradeLevel = 0;
  std::string anim;
  FIELDS(AnimByUpgradeInfor, upgradeLevel, anim)
  static AnimByUpgradeInfor FromText(std::string_view text);
};

// Reads and sets an item's state, whichever way it is held.
struct ItemState {
  static std::string Of(const Node& item);
  static void Set(Node& item, const std::string& anim);
  static bool Has(const Node& item);
  // Takes the state that follows in the item's flow; a puppet's movement lasts so long.
  static void GoOn(Node& item, float seconds);
  static const AnimByUpgradeInfor* ForLevel(const std::vector<AnimByUpgradeInfor>& data,
                                            const std::string& upgradeByConfig);
  // After its use an item looks as its upgrade level says.
  static void SetUsed(Node& item, const std::string& upgradeByConfig,
                      const std::vector<AnimByUpgradeInfor>& animData);
};
