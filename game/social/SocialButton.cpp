/*
 * Keeps the map's social button in step with the chat, and on a click opens the teams' window or,
 * below the required levels, its introduction.
 */
#include "game/social/SocialButton.h"

#include "game/core/EventManager.h"
#include "game/data/GameUtils.h"
#include "game/social/SocialManager.h"
#include "game/social/UISocial.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(SocialButton);

void SocialButton::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &SocialButton::OnNewMessage);
  EventManager::Subscribe(this, &SocialButton::OnRead);
}

bool SocialButton::HasNews() { return GameSocketManager::HasNewMsg(); }

void SocialButton::OnClickBtnSocial() {
  // Checked first, so that without a connection the player gets the notice and neither window
  // opens.
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  SocialManager::IsEnoughTotalLevels() ? Popups::Open<UISocial>() : Popups::Open<UISocialIntro>();
}

}  // namespace Social
