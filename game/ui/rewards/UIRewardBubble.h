#pragma once

#include <vector>

#include "game/ui/rewards/InfoBubble.h"
#include "game/ui/rewards/RewardItem.h"

// A bubble with a fixed slot for each kind of reward that its event gives.
class UIRewardBubble : public InfoBubble {
 public:
  Ref<Node> imgRewardBg, imgArrowRect;
  std::vector<Ref<RewardItem>> listRewardItem;

  void Init(const std::vector<GameRewardItem>& list);
  void SetPos(Vec3 pos) { PlaceAt(pos); }
  void HideAllItems();

  FIELDS(UIRewardBubble, imgRewardBg, imgArrowRect, listRewardItem)

 protected:
  Node* Background() const override { return imgRewardBg.Get(); }
  Node* Tail() const override { return imgArrowRect.Get(); }
};
