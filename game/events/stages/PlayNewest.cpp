/*
 * Closes the popup, if there is one, before play begins at the newest restaurant.
 */
#include "game/events/stages/PlayNewest.h"

#include "game/data/GameUtils.h"
#include "game/goals/GoalRoads.h"
#include "game/ui/popups/UIPopup.h"

void PlayNewest(UIPopup* popup) {
  if (popup) {
    popup->SetOnHideCallBack({});  // nothing may come between the two
    popup->OnClickBtnClose();
  }
  GoalRoads::Play(GameUtils::GetNewestRestId());
}
