#include "game/events/stages/PlayNewest.h"

#include "game/core/GameUtils.h"
#include "game/goals/GoalRoads.h"
#include "game/map/UIMap.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/ui/popups/UIPopup.h"

void PlayNewest(UIPopup* popup) {
  if (popup) {
    popup->SetOnHideCallBack({});  // nothing may come between the two
    popup->OnClickBtnClose();
  }
  if (UIMap::Instance())
    GoalRoads::Play(GameUtils::GetNewestRestId());
  else if (UIDecorateController* decoration = UIDecorateController::Instance())
    decoration->OnClickBtnPlay();
}
