#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventEndless {

// The end of a run: its score, sent to the boards, beside the best one so far.
class UIFinishEndless : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIFinishEndless;

  Ref<Text> txtTitle, txtScore, txtBest, txtHighScore;
  Ref<Image> iconScore, iconHighScore;
  Ref<Button> btnContinue;
  Ref<Node> panelNormal, panelHighScore;

  void InitEvents() override;
  void OnStart() override;
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override { OnClickBtnContinue(); }

  FIELDS(UIFinishEndless, txtTitle, txtScore, txtBest, txtHighScore, iconScore, iconHighScore, btnContinue,
         panelNormal, panelHighScore)

 private:
  void OnClickBtnContinue();
};

}  // namespace EventEndless
