#pragma once

#include "engine/object/Action.h"
#include "engine/object/Node.h"

struct GameRewardItem;

// Single rewards that fly, for screens that gave one.
class EffectUtil {
 public:
  // In an arc to its counter on the top bar.
  static void CreatOneItemReward(const GameRewardItem& rewardItem, Node* parent, Node* startPos,
                                 Action<> onFinish = {});
  // Rises with its amount, and is gone.
  static void CreatRewardFlySimple(const GameRewardItem& rewardItem, Node* parent, Node* startPos,
                                   Action<> onFinish = {});
  static void CreatRewardFlySimple2(const GameRewardItem& rewardItem, Node* parent, Vec3 startPos,
                                    Action<> onFinish = {});

  // Where to put what leaves this place: a list cuts off all that goes beyond its edge.
  static Node* OutsideOfLists(Node* place);
};
