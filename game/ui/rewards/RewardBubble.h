#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/rewards/InfoBubble.h"

// One reward in a bubble.
class RewardBubbleItem : public Component {
 public:
  Ref<Image> rewardIcon;
  Ref<Text> txtNumber;
  RewardType rewardType = RewardType::Coin;
  void SetRewardData(const GameRewardItem& rewardItem);
  FIELDS(RewardBubbleItem, rewardIcon, txtNumber, rewardType)
};

// A bubble that lists rewards, with a cell for each kind made as needed.
class RewardBubble : public InfoBubble {
 public:
  Ref<Node> imgBubble;
  OptionalRef<Node> imgBubbleTailRect;
  Ref<Node> parent;  // of the cells
  Ref<RewardBubbleItem> rewardTemplate;
  std::vector<Ref<RewardBubbleItem>> listReward;

  // Shows for two seconds what a gift holds. A second tap on the gift closes it, as any other tap does.
  void Toggle(const std::vector<GameRewardItem>& rewardItems, Vec3 place);
  // The same below the gift, or above it where the screen ends; never over it.
  void Toggle(const std::vector<GameRewardItem>& rewardItems, const Node& gift);
  void Init(const std::vector<GameRewardItem>& rewardItems);
  void OnCreate() override;
  void SetPosition(Vec3 position) { PlaceAt(position); }
  void HideAllItems();

  FIELDS(RewardBubble, imgBubble, imgBubbleTailRect, parent, rewardTemplate)

 protected:
  Node* Background() const override { return imgBubble.Get(); }
  Node* Tail() const override { return imgBubbleTailRect.Get(); }

 private:
  void OnAnyPress();
  std::optional<Vec3> shownAt_, closedByPress_;
};
