#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/widgets/MoveLine.h"

// One reward that flies in an arc to its counter on the top bar.
class OneItemReward : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<MoveLine> moveControl;
  Ref<Node> flareLine, flareTopbar;
  void SetData(const GameRewardItem& reward, Node* startPos, Action<> onEnd);
  FIELDS(OneItemReward, imgIcon, moveControl, flareLine, flareTopbar)

 private:
  void Arrive(const Action<>& pulse, const Action<>& onEnd);
};

// One reward that rises with a flare behind it.
class OneItemRewardFly : public Component {
 public:
  Ref<Image> imgRewardIcon;
  Ref<Text> txtRewardAmount;
  Ref<Node> flareFx;
  void SetData(const GameRewardItem& rewardItem, Node* startPosition, float flyDuration, float flyDistance,
               Action<> onEnd);
  void OnDestroy() override { tweenFly_.Kill(); }
  FIELDS(OneItemRewardFly, imgRewardIcon, txtRewardAmount, flareFx)

 private:
  Tween tweenFly_;
};

// One reward that rises with its amount.
class ItemFlySimple : public Component {
 public:
  Ref<Text> txtReward;
  Ref<Image> imgIcon;
  void SetData(const GameRewardItem& reward, Node* startPos, Action<> onFinish);
  void SetData(const GameRewardItem& reward, Vec3 startPos, Action<> onFinish);
  FIELDS(ItemFlySimple, txtReward, imgIcon)
};
