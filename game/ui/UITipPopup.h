#pragma once

#include <map>
#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"

struct TipPopupData {
  bool usingExactlyText = false;  // the message is no term
  std::string message;
  float positionY = -200;  // where the banner starts
  std::map<std::string, std::string> msgI18n_params;
};

// A banner that rises over the screen and is gone.
class UITipPopup : public Component {
 public:
  Ref<Text> txtMsg;
  Ref<Node> imgBg, root;
  Ref<Canvas> canvas;
  TipPopupData currentData;

  void OnDestroy() override { tweenMove.Kill(); }
  void SetData(const TipPopupData& data, float duration);

  FIELDS(UITipPopup, txtMsg, imgBg, root, canvas)

 private:
  Tween tweenMove;
};
