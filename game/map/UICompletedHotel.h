#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// After a restaurant's last level: the next one has opened, and a button leads to it.
class UICompletedHotel : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UICompletedHotel;

  Ref<Text> txtContent;
  Ref<Button> btnLetGo;

  void InitEvents() override;
  void Init(int nextHotelId);

  FIELDS(UICompletedHotel, txtContent, btnLetGo)

 private:
  void OnClickBtnLetGo();
};
