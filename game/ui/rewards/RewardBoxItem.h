#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/widgets/MoveLine.h"

struct TopBarTarget;

// The cell that shows one reward and can fly it to its counter on the top bar.
class RewardBoxItem : public Component {
 public:
  Ref<Image> icon, iconDone;
  Ref<Text> txtNumber;
  Ref<Node> root;  // what is animated
  RewardType rewardType = RewardType::Coin;
  Ref<Node> flareLine, flareTopbar, starFlare;
  Ref<Canvas> canvas;
  float timeFlare = 0.5f;
  Ref<MoveLine> moveControl;
  int currentIndex = 0;

  void SetData(const GameRewardItem& rewardItem, float timeDelayShow, int index, bool showAnim);
  void FlyToTopbar(bool hideWhenMoveFinish);
  // The same a moment later, for cells that are shown above everything.
  void FlyToTopbarDelay(bool hideWhenMoveFinish);
  void SetActiveIconDone(bool value, bool hasEffect);
  void ResetDefaults();
  void SetMoveFinish();
  void ShowStarFlare();
  void ReplaceImage(SpritePtr sprReplace) { icon->SetSprite(std::move(sprReplace)); }
  float GetTimeFly() const { return moveControl->timeMove; }
  float GetTimeFinishAnim() const { return moveControl->timeMove + timeFlare; }

  FIELDS(RewardBoxItem, icon, iconDone, txtNumber, root, rewardType, flareLine, flareTopbar, starFlare,
         canvas, timeFlare, moveControl)

 private:
  void Pop();
  void Fly(const TopBarTarget& target, float endScale, bool hideWhenMoveFinish);
  void Arrive(const Action<>& pulse, bool hide);

  Tween show_;
};
