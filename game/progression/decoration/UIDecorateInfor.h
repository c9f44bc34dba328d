#pragma once

#include "game/ui/messages/ItemInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Decorate {

// Explains decorating, bubble by bubble. A tap closes it once everything can be read.
class UIDecorateInfor : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIDecorateInfor;

  std::vector<Ref<EventHT::ItemInfor>> listEventInfor;
  float timeDelayShowItemInfor = 0.25f;

  void OnEnable() override;
  void OnShowAnimation() override { SetShowCallBack(); }
  FIELDS(UIDecorateInfor, listEventInfor, timeDelayShowItemInfor)
};

}  // namespace Decorate
