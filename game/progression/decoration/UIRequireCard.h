#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Decorate {

// Says how many cards are missing, and leads to the levels that bring them.
class UIRequireCard : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRequireCard;

  Ref<Button> btnPlay;
  Ref<Text> txtNumCard;

  void InitEvents() override { btnPlay->AddListener({this, &UIRequireCard::OnClickBtnPlay}); }
  void InitUI(int missing) { txtNumCard->SetText(std::to_string(missing)); }
  FIELDS(UIRequireCard, btnPlay, txtNumCard)

 private:
  void OnClickBtnPlay();
};

}  // namespace Decorate
