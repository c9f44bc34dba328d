/*
 * Fills one slice with its prize and lets it grow into view; PrizeWheel calls InitData for new
 * prizes and PopIn alone after a collected turn.
 */
#include "game/monetisation/wheels/SpinItem.h"

#include "engine/time/Tween.h"
#include "game/data/GameUtils.h"

COMPONENT(SpinItem);

void SpinItem::InitData(const std::vector<GameRewardItem>& rewards, int index) {
  index_ = index;
  // An empty list shows neither icon nor number.
  bool isJackpot = rewards.size() > 1, isSingle = rewards.size() == 1;
  iconJackpot->SetActive(isJackpot);
  iconRewardNormal->node().SetActive(isSingle);
  txtNumReward->node().SetActive(isSingle);
  if (isSingle) {
    const GameRewardItem& reward = rewards.front();
    iconRewardNormal->SetSprite(reward.GetIconName());
    txtNumReward->SetText(reward.type == RewardType::InfiniteLives ? GameUtils::GetTimeString(reward.number)
                                                                   : std::to_string(reward.number));
  }
  PopIn();
}

// The slices appear one after another: at 0.03 s per item, index 5 waits 0.15 s.
void SpinItem::PopIn() {
  node().SetScale(0.f);
  Tween::Scale(&node(), 1, 0.4f)
      .SetEase(Ease::OutBack)
      .SetDelay(timeDelayPerItem * static_cast<float>(index_))
      .UseRealTime();
}
