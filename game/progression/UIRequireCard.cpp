/*
 * Closes the popup, asks for the level goal, then leaves by the decoration screen's own back
 * handler, touch block included.
 */
#include "game/progression/UIRequireCard.h"

#include "game/progression/DecorateManager.h"
#include "game/progression/UIDecorateController.h"

namespace Decorate {

COMPONENT(UIRequireCard);

void UIRequireCard::OnClickBtnPlay() {
  OnClickBtnClose();
  DecorateManager::SetShowLevelGoal(true);
  if (UIDecorateController* screen = UIDecorateController::Instance()) screen->OnClickBtnBack();
}

}  // namespace Decorate
