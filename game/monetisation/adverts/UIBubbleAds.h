#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"

// What the map's advert bubble holds: a gift that a video opens. The first video begins by itself; the
// button gives one more.
class UIBubbleAds : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBubbleAds;

  Ref<Button> btnWatch, btnBox, btnCollect;
  Ref<Node> btnWatchDis;
  Ref<Image> imgBox;
  Ref<Node> groupBox, groupReward, blocker;
  Ref<GameRewardArrow> rewards;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIBubbleAds, btnWatch, btnBox, btnCollect, btnWatchDis, imgBox, groupBox, groupReward, blocker,
         rewards)

 private:
  void ShowBox();
  void Watch(Action<> onWatched);
  void OnClickBox();
  void OnWatched();
  void ShowGift(const std::vector<GameRewardItem>& gift);
  void OnClickBtnCollect();

  bool isBoxEmpty_ = false;  // its own video was watched
};
