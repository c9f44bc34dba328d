/*
 * Binds the OK button to OnClickBtnClose, with one listener however often the popup is enabled.
 */
#include "game/ui/messages/UINoInternet.h"

COMPONENT(UINoInternet);

void UINoInternet::OnEnable() {
  btnOK->RemoveAllListeners();
  btnOK->AddListener({this, &UINoInternet::OnClickBtnClose});
}
