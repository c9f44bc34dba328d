#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks whether the rubies that are missing shall be made up with gems.
class UIConvertRuby : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIConvertRuby;

  Ref<Text> txtMissing, txtHeld, txtGem;
  Ref<Button> btnBuy;

  void Init(int missing, int gems, int held, Action<> onBuy);
  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIConvertRuby, txtMissing, txtHeld, txtGem, btnBuy)

 private:
  Action<> onBuy_;
};
