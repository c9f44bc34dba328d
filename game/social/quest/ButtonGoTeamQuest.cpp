/*
 * Translates the kind of a quest's goal into an action that leads there, or an empty one if the
 * screen or object is absent.
 */
#include "game/social/quest/ButtonGoTeamQuest.h"

#include "engine/canvas/ScreenFile.h"
#include "game/map/UIMap.h"
#include "game/social/SocialButton.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

namespace Social {

// The action keeps the bare pointer, so the name has to outlive it, as a constant does.
static Action<> OpenIfThere(const char* popup) {
  if (!ScreenFile::Find(popup)) return {};
  return [=] { PopupManager::Instance().OpenPopup(popup); };
}

Action<> ButtonGoTeamQuest::GetActionByType(GoActionType type) {
  switch (type) {
    case GoActionType::OPEN_LEVEL_GOAL:
      if (!UIMap::Instance()) return {};
      return {UIMap::Instance(), [] { UIMap::Instance()->OnClickBtnPlay(); }};
    case GoActionType::OPEN_TEAM:
      if (!SocialButton::Instance()) return {};
      return {SocialButton::Instance(), &SocialButton::OnClickBtnSocial};
    case GoActionType::OPEN_WATCH_ADS:
      return OpenIfThere(UIConstants::UIWatchAds);
    case GoActionType::OPEN_SPIN_WHEEL_SILVER:
      return OpenIfThere(UIConstants::UISpinWheelSilver);
    case GoActionType::OPEN_SPIN_WHEEL_GOLD:
      return OpenIfThere(UIConstants::UISpinWheelGold);
  }
  // Reached by a type without a case above; TeamQuestItem then leaves the popup open and does
  // nothing.
  return {};
}

}  // namespace Social
