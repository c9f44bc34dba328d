#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// For phones that ask before an app may follow the player; see AppTrackingTransparencyManager.

// Says beforehand why the phone is going to ask.
class UIIOS14Request : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIIOS14_Request;

  Ref<Button> btnOK;

  void InitEvents() override;

  FIELDS(UIIOS14Request, btnOK)
};

// Leads whoever has refused to the phone's settings, the only place where that can be changed.
class UIIOS14RequestConfig : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIIOS14_RequestConfig;

  Ref<Button> btnGotoSetting, btnNotNow;

  void InitEvents() override;

  FIELDS(UIIOS14RequestConfig, btnGotoSetting, btnNotNow)

 private:
  void OnClickGotoSetting();
};
