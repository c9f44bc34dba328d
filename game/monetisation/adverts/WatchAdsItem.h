#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/ui/rewards/RewardItem.h"

// A step of the ladder of videos: its number on a star, what it pays, and the bar to the next one.
class WatchAdsItem : public Component {
 public:
  Ref<Image> background, star, imgProgress;
  Ref<Node> highLight, progressRoot, labelRoot, completeObject;
  Ref<Node> surprise;  // for a reward that is drawn
  Ref<Text> txtLabel;
  Ref<RewardItem> rewardItem;
  float time1 = 0.3f, time2 = 0.2f, time3 = 0.1f;  // of the star's swing
  WatchAdsData data;

  // The last step has no end, and no tick.
  bool IsOpenEnded() const { return data.type == 1; }
  void Init(const WatchAdsData& row, bool isLast, int index, int progress);
  void SetHighLight(bool active);
  void PlayAnimSlider(Action<> onComplete);
  void PlayRotateAnim(Action<> onComplete);

  FIELDS(WatchAdsItem, background, star, imgProgress, highLight, progressRoot, labelRoot, completeObject,
         surprise, txtLabel, rewardItem, time1, time2, time3)
};
