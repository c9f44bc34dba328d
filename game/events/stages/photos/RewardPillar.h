#pragma once

#include <vector>

#include "game/core/events/OceanEvents.h"
#include "game/ui/rewards/RewardBubble.h"

namespace EventPhotoPuzzle {

struct PhotoModel;
struct RewardStage;

// A gift for so many pieces.
class GiftBox : public Component {
 public:
  Ref<Text> txtPoint;
  Ref<Node> tick;

  void OnCreate() override;
  void Init(const RewardStage& stage, bool isClaimed, RewardBubble* bubble);
  FIELDS(GiftBox, txtPoint, tick)

 private:
  void OnClick();
  void OnClaimed(GiftBoxClaimed claimed);

  int pointRequired_ = -1;
  std::vector<GameRewardItem> rewards_;
  Ref<RewardBubble> bubble_;
};

// The bar beside the photo, which grows with each piece, past its gifts.
class RewardPillar : public Component {
 public:
  Ref<Image> imgFill;
  Ref<Text> txtCount;
  Ref<GiftBox> firstGift, middleGift, lastGift;  // the first two are copied, the last one stands at the top
  Ref<RewardBubble> rewardBubble;

  void Init(const PhotoModel& photo);
  void Refresh();
  // The player has got the gift of this stage already; it flies to the middle and opens.
  void ShowGift(int stage);

  FIELDS(RewardPillar, imgFill, txtCount, firstGift, middleGift, lastGift, rewardBubble)

 private:
  std::vector<Ref<GiftBox>> gifts_;
  int photoId_ = 0, maxPoint_ = 1;
};

}  // namespace EventPhotoPuzzle
