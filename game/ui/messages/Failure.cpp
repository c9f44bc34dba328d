/*
 * Runs an ending and shows a generic message box if nothing reported itself as handled meanwhile.
 */
#include "game/ui/messages/Failure.h"

#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

static std::string Box() { return std::string(UIConstants::UIMsgBox) + Failure::kBox; }

void Failure::End(Cause cause, const Action<>& ending) {
  // Set before the ending runs, so that the ending can read it.
  lastCause = cause;
  // Comparing counts instead of resetting a flag keeps this right when an ending triggers another
  // End inside it.
  int before = handled;
  ending();
  if (handled == before) Tell(cause);
}

void Failure::Tell(Cause cause) {
  // What fails together is told once.
  if (isExplained() || PopupManager::Instance().IsActivePopup(Box())) return;
  MessageBoxData box;
  box.title = cause == NoAnswer ? "no_internet_title" : "unexpected_error_notice";
  box.message = cause == NoAnswer ? "no_answer" : "unexpected_error";
  box.yesText = "OK";
  box.uiTopLayer = true;  // whatever has failed may be up there itself
  UIUtils::ShowMsgBox(box, kBox);
}

void Failure::TakeBack() {
  if (PopupManager::Instance().IsActivePopup(Box())) PopupManager::Instance().ClosePopups(Box());
}
