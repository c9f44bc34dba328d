#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks whether the level is really to be left, and says what that costs. Only its two buttons answer.
class UILoseHeart : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UILoseHeart;

  Ref<Button> btnYes, btnNo;
  Ref<Node> heartNormal;
  Ref<Text> txtMsg;

  void OnStart() override;
  void OnClickBtnOutSide() override {}

  FIELDS(UILoseHeart, btnYes, btnNo, heartNormal, txtMsg)

 private:
  void OnClickBtnYes();
  void OnClickBtnNo();
  static void TrackQuit();
};
