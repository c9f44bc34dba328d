/*
 * Gives the two buttons their work: one closes the popup, the other starts a support mail and then
 * closes it.
 */
#include "game/level_screens/UIPurchaseCancel.h"

#include "game/server/SupportMail.h"

COMPONENT(UIPurchaseCancel);

void UIPurchaseCancel::InitEvents() {
  btnOK->AddListener({this, &UIPurchaseCancel::OnClickBtnClose});
  btnSuport->AddListener({this, [this] {
                            SupportMail::Write("Feedback");
                            OnClickBtnClose();
                          }});
}
