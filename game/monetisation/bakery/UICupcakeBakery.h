#pragma once

#include "game/monetisation/bakery/OvenPanel.h"
#include "game/monetisation/bakery/StoragePanel.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The bakery: an oven for cupcakes, and the room to keep them.
class UICupcakeBakery : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UICupcakeBakery;

  Ref<OvenPanel> overPanel;
  Ref<StoragePanel> storagePanel;

  void OnShow() override;
  FIELDS(UICupcakeBakery, overPanel, storagePanel)
};
