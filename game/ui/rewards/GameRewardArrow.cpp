/*
 * Keeps a pool of cells, one per reward kind, and fills them from a list of rewards. SetUIData
 * hides the old cells, refills and shows those that are needed, then shows the row at once or pops
 * it in. The flying, flare and reset calls pass on to the cells in listReward.
 */
#include "game/ui/rewards/GameRewardArrow.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "engine/object/World.h"

COMPONENT(GameRewardArrow);

RewardBoxItem* GameRewardArrow::CellOf(RewardType type) {
  for (const auto& cell : listReward)
    if (cell && cell->rewardType == type) return cell.Get();
  // The new cell gets its kind from SetData, so that must follow before CellOf is asked again.
  RewardBoxItem* made = World::Instantiate(templateReward.Get(), &node());
  made->node().SetLocalPosition({});
  listReward.push_back(made);
  return made;
}

void GameRewardArrow::SetUIData(const std::vector<GameRewardItem>& rewardItems, bool isShowAnim,
                                float scaleSize, const std::vector<RewardType>* excludedInit,
                                bool showAnimSingleItem) {
  HideOldReward();
  // A pop from an earlier call could otherwise still change the scale set below.
  show_.Kill();
  node().SetScale(0.f);
  for (int i = 0; i < static_cast<int>(rewardItems.size()); ++i) {
    const GameRewardItem& reward = rewardItems[i];
    if (reward.number <= 0) continue;
    if (excludedInit &&
        std::find(excludedInit->begin(), excludedInit->end(), reward.type) != excludedInit->end())
      continue;
    RewardBoxItem* cell = CellOf(reward.type);
    // With the default times the third entry is given 0.2 + 2 * 0.05 = 0.3 seconds. A kind listed
    // twice shares one cell, which then shows the later amount.
    cell->SetData(reward, timeWaitBoxOpen + delayShowPerItem * static_cast<float>(i), i, showAnimSingleItem);
    const std::string& other = reward.type == RewardType::Coin ? sprCoin : sprGem;
    bool isCoinOrGem = reward.type == RewardType::Coin || reward.type == RewardType::Gem;
    // Comes after SetData, which would put the usual icon back.
    if (replaceImageCoinGem && isCoinOrGem && !other.empty()) cell->ReplaceImage(Sprites::Find(other));
    cell->node().SetActive(true);
  }
  if (!isShowAnim) return node().SetScale(scaleSize);
  show_ = Tween::Delay(this, timeWaitBoxOpen, [this] {
            // Held in the same show_, so one Kill stops the wait or the pop, whichever is running.
            show_ = Tween::Scale(&node(), 1, 0.5f).SetEase(Ease::OutBack);
          }).UseRealTime();
}

void GameRewardArrow::FlyToTopbar() {
  for (const auto& cell : listReward) cell->FlyToTopbar(false);
}

void GameRewardArrow::FlyToTopbarTopLayer() {
  for (const auto& cell : listReward) {
    if (!cell->node().IsActive()) continue;
    cell->root->GetOrAddComponent<Canvas>()->SetSorting(SortingLayer::Tutorial, 0);
    cell->FlyToTopbarDelay(true);
  }
}

void GameRewardArrow::HideOldReward() {
  for (const auto& cell : listReward)
    if (cell) cell->node().SetActive(false);
}
void GameRewardArrow::ShowFlare() {
  for (const auto& cell : listReward) cell->ShowStarFlare();
}
void GameRewardArrow::SetActiveIconDone(bool value, bool hasEffect) {
  for (const auto& cell : listReward) cell->SetActiveIconDone(value, hasEffect);
}
void GameRewardArrow::ResetRewardUI() {
  for (const auto& cell : listReward) {
    cell->ResetDefaults();
    cell->SetMoveFinish();
  }
}
void GameRewardArrow::ModifyTimeMoveByReward(RewardType rewardType, float timeMove) {
  for (const auto& cell : listReward)
    if (cell->rewardType == rewardType) {
      cell->moveControl->timeMove = timeMove;
      return;
    }
}
