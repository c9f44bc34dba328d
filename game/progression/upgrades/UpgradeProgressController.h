#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "game/ui/rewards/RewardBubble.h"

// The bar on the upgrade screen that counts the levels bought in the restaurant, with a gift at each mark.
class UpgradeProgressController : public Component {
 public:
  Ref<Button> btnGiftBox;
  Ref<Text> txtProgress;
  Ref<Image> imgProgress, imgArrow, imgDone;
  Ref<RewardBubble> rewardBubble;

  std::vector<UpgradeProgressData> progressDatas;
  UpgradeProgressData currentData;  // of the next gift
  int mapId = 1, currentClaimIndex = 0, currentUpgradedCount = 0;

  void OnStart() override;
  void Init(std::vector<UpgradeProgressData> data, int restId);
  void UpdateUpgradeProgress(::UpdateUpgradeProgress) { SetupUi(true); }
  void OnClickBtnGiftBox();

  FIELDS(UpgradeProgressController, btnGiftBox, txtProgress, imgProgress, imgArrow, imgDone, rewardBubble)

 private:
  void SetupUi(bool isAnimated);
  void ShowCount(int count);
  void Animate(float amount);
  void CheckGiftBox();
  void OpenGift();

  Tween filling_;
  bool isGiving_ = false;  // a gift, from its flight until the player has taken it
};
