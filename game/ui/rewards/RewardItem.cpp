/*
 * Fills reward cells: SetData chooses the icon and keeps the reward, while SetText and SetText2
 * write the amount in two formats. Show joins SetData with SetText, and Fill does that for each
 * copy it adds to a row.
 */
#include "game/ui/rewards/RewardItem.h"

#include "engine/object/World.h"
#include "game/data/GameUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(RewardItem);

void RewardItem::Fill(Node& row, const std::vector<GameRewardItem>& rewards) {
  for (const GameRewardItem& reward : rewards) {
    RewardItem* cell = World::Instantiate(this, &row);
    // Switched on here, so the row does not depend on whether the template itself is active.
    cell->node().SetActive(true);
    cell->Show(reward);
  }
}

void RewardItem::Show(const GameRewardItem& rewardItem) {
  SetData(rewardItem);
  SetText(rewardItem);
}

void RewardItem::SetData(const GameRewardItem& rewardItem) {
  gameRewardItem = rewardItem;
  rewardType = rewardItem.type;
  icon->SetSprite(CommonResources::GetSpriteCommonAtlas(rewardItem.GetIconName()));
}

void RewardItem::SetText(const GameRewardItem& rewardItem) {
  rewardType = rewardItem.type;
  txtNum->SetText(UIUtils::GetRewardText(rewardItem.number, rewardItem.type));
}

void RewardItem::SetText2(const GameRewardItem& rewardItem) {
  rewardType = rewardItem.type;
  // The amounts of these two kinds are lengths of time; of the others, 3 becomes "x3".
  bool isTime = rewardType == RewardType::InfiniteLives || rewardType == RewardType::HEART_TULIP;
  txtNum->SetText(isTime ? GameUtils::GetTimeString(rewardItem.number)
                         : "x" + std::to_string(rewardItem.number));
}
