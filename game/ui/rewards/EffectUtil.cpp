/*
 * Creates flying rewards from screen files and hands them their data, start and callback; if the
 * file is missing, nothing flies and onFinish is not called.
 */
#include "game/ui/rewards/EffectUtil.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "game/ui/rewards/FlyingRewards.h"

static Node* Make(const char* path, Node* parent) {
  if (!ScreenFile::Find(path)) return nullptr;
  Node* made = ScreenFile::Create(path, parent);
  made->SetLocalPosition({});
  made->SetScale(1);
  return made;
}

Node* EffectUtil::OutsideOfLists(Node* place) {
  Node* outside = place;
  // Climbs to the top without stopping, so the outermost mask decides: for a place in a list
  // within a list, the result is the parent of the outer one.
  for (Node* at = place; at; at = at->parent())
    if (at->GetComponent<RectMask>() && at->parent()) outside = at->parent();
  return outside;
}

void EffectUtil::CreatOneItemReward(const GameRewardItem& rewardItem, Node* parent, Node* startPos,
                                    Action<> onFinish) {
  Node* made = Make("Prefabs/GiftBox/OneItemReward", OutsideOfLists(parent));
  if (!made) return Log::Error("rewardbox is null at path Prefabs/GiftBox/OneItemReward");
  if (auto* reward = made->GetComponent<OneItemReward>())
    reward->SetData(rewardItem, startPos, std::move(onFinish));
  // Switched on last, when the icon, the start and the target are set.
  made->SetActive(true);
}

void EffectUtil::CreatRewardFlySimple(const GameRewardItem& rewardItem, Node* parent, Node* startPos,
                                      Action<> onFinish) {
  // The start is read now, so the flight does not follow the node if that moves later.
  CreatRewardFlySimple2(rewardItem, parent, startPos->WorldPosition(), std::move(onFinish));
}

void EffectUtil::CreatRewardFlySimple2(const GameRewardItem& rewardItem, Node* parent, Vec3 startPos,
                                       Action<> onFinish) {
  Node* made = Make("Prefabs/GiftBox/ItemFlySimple", parent);
  if (auto* reward = made ? made->GetComponent<ItemFlySimple>() : nullptr)
    reward->SetData(rewardItem, startPos, std::move(onFinish));
}
