/*
 * Closes the popup, asks for the level goal to be shown and leaves through the decorating screen's
 * own back handler, which does nothing while preventTouch is set.
 */
#include "game/progression/decoration/UIRequireCard.h"

#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateController.h"

namespace Decorate {

COMPONENT(UIRequireCard);

void UIRequireCard::OnClickBtnPlay() {
  OnClickBtnClose();
  DecorateManager::SetShowLevelGoal(true);
  if (UIDecorateController* screen = UIDecorateController::Instance()) screen->OnClickBtnBack();
}

}  // namespace Decorate
