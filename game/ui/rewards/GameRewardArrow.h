#pragma once

#include <vector>

#include "game/ui/rewards/RewardBoxItem.h"

// A row of rewards inside a screen. It shows them and can fly them to the top bar; granting them is the
// screen's work.
class GameRewardArrow : public Component {
 public:
  Ref<RewardBoxItem> templateReward;
  float delayShowPerItem = 0.05f;
  float timeWaitBoxOpen = 0.2f;
  std::vector<Ref<RewardBoxItem>> listReward;  // the cells made so far, one for each kind
  bool replaceImageCoinGem = false;
  std::string sprCoin, sprGem;  // in place of the usual icons, if so wished

  void SetUIData(const std::vector<GameRewardItem>& rewardItems, bool isShowAnim, float scaleSize = 1,
                 const std::vector<RewardType>* excludedInit = nullptr, bool showAnimSingleItem = false);
  void FlyToTopbar();
  void FlyToTopbarTopLayer();
  void HideOldReward();
  void HideAllReward() { HideOldReward(); }
  void ShowFlare();
  void SetActiveIconDone(bool value, bool hasEffect);
  void ResetRewardUI();
  void ModifyTimeMoveByReward(RewardType rewardType, float timeMove);

  FIELDS(GameRewardArrow, templateReward, delayShowPerItem, timeWaitBoxOpen, replaceImageCoinGem, sprCoin,
         sprGem)

 private:
  RewardBoxItem* CellOf(RewardType type);
  Tween show_;
};
