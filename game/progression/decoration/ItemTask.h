/*
 * Declares one row of the list that UITaskDecorate builds. For each item the list sets
 * timeDelayShow, calls InitTask with the item and itself, starts PlayShowAnim, and activates the
 * node last.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/progression/decoration/DecorateConfig.h"

namespace Decorate {

// Only declared here, since UITaskDecorate.h itself includes this header.
class UITaskDecorate;

// One thing to do in the list, with its price.
class ItemTask : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<Text> txtContent, txtNumCard, txtNumCardDisable;
  Ref<Text> txtCardFx;  // what is paid, rising from the button
  Ref<Button> btnDo, btnDoDisable;
  Ref<Node> objFx, root;
  Ref<CanvasGroup> objFxCanvas;
  ItemInfor itemInfor;
  Ref<UITaskDecorate> controller;
  // Set by the list before PlayShowAnim and larger for each row: with a step of 0.08 the rows get
  // 0, 0.08, 0.16 and so on.
  float timeDelayShow = 0;

  void OnStart() override;
  void OnDisable() override;
  void InitTask(const ItemInfor& item, UITaskDecorate* popup);
  void CheckShowBtnDo();
  void PlayShowAnim();
  void OnClickBtnDo();
  void OnClickBtnDoDisable();

  FIELDS(ItemTask, imgIcon, txtContent, txtNumCard, txtNumCardDisable, txtCardFx, btnDo, btnDoDisable, objFx,
         objFxCanvas, root)

 private:
  void AskForCards(int missing);
  void Pay();
  void ShowPaid();

  Tween showing_;
};

}  // namespace Decorate
