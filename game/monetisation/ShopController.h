#pragma once

#include "engine/object/Singleton.h"
#include "game/monetisation/SHOP_TAB.h"
#include "game/ui/UIConstants.h"

// The shop. Not built yet, so it is never open.
class ShopController : public SingletonOnce<ShopController> {
 public:
  static constexpr const char* Path = UIConstants::UIShop;

  bool showMiniGamePack = false;
  void OpenTab(SHOP_TAB, bool = false, bool = false) {}
};
