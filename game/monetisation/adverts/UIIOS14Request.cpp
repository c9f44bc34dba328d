/*
 * Wires the buttons of two popups about tracking permission; each button hides its popup, and one
 * opens the settings first.
 */
#include "game/monetisation/adverts/UIIOS14Request.h"

#include "engine/device/Device.h"

COMPONENT(UIIOS14Request);
COMPONENT(UIIOS14RequestConfig);

void UIIOS14Request::InitEvents() { btnOK->AddListener({this, &UIIOS14Request::OnHideAnimation}); }

void UIIOS14RequestConfig::InitEvents() {
  btnGotoSetting->AddListener({this, &UIIOS14RequestConfig::OnClickGotoSetting});
  btnNotNow->AddListener({this, &UIIOS14RequestConfig::OnHideAnimation});
}

void UIIOS14RequestConfig::OnClickGotoSetting() {
  // On iOS this address opens the app's own page in Settings.
  Device::OpenUrl("app-settings:");
  OnHideAnimation();
}
