#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Text.h"
#include "engine/effects/Puppet.h"
#include "engine/object/Singleton.h"
#include "game/core/events/ServerEvents.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/MoveLine.h"

// The gift at the end of the bar.
class UIStartGiftItem : public Component {
 public:
  Ref<Button> button;
  Ref<Node> doneRoot;
  void SetComplete(bool isComplete);
  FIELDS(UIStartGiftItem, button, doneRoot)
};

// The star that flies into the box.
class UIStarGiftAnim : public Component {
 public:
  Ref<MoveLine> move;
  void Play(Vec3 from, Vec3 to);
  FIELDS(UIStarGiftAnim, move)
};

// The map's star box: how far the restaurant's stars have come towards their next gift.
class UIStarGiftBox : public SingletonOnce<UIStarGiftBox>, public PointerHandler {
 public:
  Ref<Node> root;  // all that is seen
  Ref<Text> txtCurrentStars, txtStageCircle, txtStageBubble;
  Ref<Image> imgProgress;
  Ref<UIStartGiftItem> giftItem;
  Ref<Node> bubbleProgress;
  Ref<Button> btnStageCircle, btnMain;
  Ref<Puppet> spine;
  Ref<RewardBubble> rewardBubble;
  Ref<UIStarGiftAnim> uiStarGiftAnim;

  void OnStart() override;
  void OnPressInside(const PointerEvent&) override { HideStageBubble(); }

  // As it was before the last win, while the map has yet to show that.
  void Init();
  void CheckInitNextStage();
  void PlayAnimAddStar(Action<> onFinish);
  // Marks the gift as taken, and says where it lay.
  Vec3 TakeGift();

  FIELDS(UIStarGiftBox, root, txtCurrentStars, txtStageCircle, txtStageBubble, imgProgress, giftItem,
         bubbleProgress, btnStageCircle, btnMain, spine, rewardBubble, uiStarGiftAnim)

 private:
  void OnMapChange(OnMapChangeEvent);
  void OnClickStage();
  void OnClickMain();
  void OnClickGift();
  void HideStageBubble();
  Routine AddStar(Action<> onFinish);

  int currentRes_ = -1, currentStage_ = 0;
  int scoreBefore_ = 0, scoreCurrent_ = 0, scoreGoal_ = 1;  // of this gift alone
  Tween tween_;
};
