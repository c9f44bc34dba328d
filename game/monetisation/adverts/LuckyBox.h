#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// A box that would fly by and be opened for a video. It is switched off, and nothing is in it.
class LuckyBoxAdsManager : public Component {
 public:
  static bool CanShowLuckyBoxFlyItem() { return false; }
};

class LuckyBoxFlyItem : public Component {
 public:
  Ref<Button> btnClick;

  void OnStart() override;

  FIELDS(LuckyBoxFlyItem, btnClick)
};

class UILuckyBoxAds : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UILuckyBoxAds;
};
