#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/ui/messages/TipPopupData.h"

// A banner that rises over the screen and is gone.
class UITipPopup : public Component {
 public:
  Ref<Text> txtMsg;
  Ref<Node> imgBg, root;
  Ref<Canvas> canvas;
  TipPopupData currentData;

  void OnDestroy() override { tweenMove_.Kill(); }
  void SetData(const TipPopupData& data, float duration);

  FIELDS(UITipPopup, txtMsg, imgBg, root, canvas)

 private:
  Tween tweenMove_;
};
