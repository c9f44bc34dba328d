/*
 * Gives the two buttons their work: one only closes the popup, the other starts a support mail
 * before closing it.
 */
#include "game/level_screens/going_on/UIPurchaseCancel.h"

#include "game/server/settings/SupportMail.h"

COMPONENT(UIPurchaseCancel);

void UIPurchaseCancel::InitEvents() {
  btnOK->AddListener({this, &UIPurchaseCancel::OnClickBtnClose});
  btnSuport->AddListener({this, [this] {
                            SupportMail::Write("Feedback");
                            OnClickBtnClose();
                          }});
}
