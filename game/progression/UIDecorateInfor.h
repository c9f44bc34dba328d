#pragma once

#include "game/ui/ItemInfor.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"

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
