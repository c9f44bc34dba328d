#include "game/gameplay/ApplicationActivity.h"

#include "engine/app/App.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/TutorialController.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/ui/PopupManager.h"

COMPONENT(ApplicationActivity);

void ApplicationActivity::OnEnable() {
  App::onFocus.push_back({this, &ApplicationActivity::OnFocus});
  App::onPause.push_back({this, &ApplicationActivity::OnPause});
}

void ApplicationActivity::OnDisable() {
  std::erase(App::onFocus, Action<bool>(this, &ApplicationActivity::OnFocus));
  std::erase(App::onPause, Action<bool>(this, &ApplicationActivity::OnPause));
}

void ApplicationActivity::OnAway(bool away) {
  isPaused = away;
  auto* level = GamePlay::GamePlayManager::Instance();
  if (!away || !level || !level->inGame || !PopupManager::Instance().IsNoActivePopup() || GamePlay::TutorialController::hasTut) return;
  if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->OnClickBtnPause();
}
