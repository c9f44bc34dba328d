#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "game/ui/GameRewardArrow.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"

// What the map's advert bubble holds: a gift that a video opens. The video begins by itself; who closed it,
// or had none, can ask for it with the button. A second one opens another gift.
class UIBubbleAds : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBubbleAds;

  Ref<Button> btnWatch, btnBox, btnCollect;
  Ref<Image> imgBox;
  Ref<Node> groupBox, groupReward, blocker;
  Ref<GameRewardArrow> rewards;

  void InitEvents() override;
  void OnShow() override;
  void OnDestroy() override;

  FIELDS(UIBubbleAds, btnWatch, btnBox, btnCollect, imgBox, groupBox, groupReward, blocker, rewards)

 private:
  void ShowBox();
  void Watch();
  void OnWatched();
  void ShowGift(const std::vector<GameRewardItem>& gift);
  void OnClickBtnCollect();

  int videos_ = 0;  // watched here
};
