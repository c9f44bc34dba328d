/*
 * Listens to the app's focus and pause events while enabled and folds both into isPaused. Going
 * away pauses a running level by way of its top bar; coming back clears the flag and leaves the
 * level as it is.
 */
#include "game/gameplay/ApplicationActivity.h"

#include "engine/app/App.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/popups/PopupManager.h"

COMPONENT(ApplicationActivity);

void ApplicationActivity::OnEnable() {
  App::onFocus.Add({this, &ApplicationActivity::OnFocus});
  App::onPause.Add({this, &ApplicationActivity::OnPause});
}

void ApplicationActivity::OnDisable() {
  // Has to name the same object and methods as OnEnable, or the handlers would stay registered.
  App::onFocus.Remove({this, &ApplicationActivity::OnFocus});
  App::onPause.Remove({this, &ApplicationActivity::OnPause});
}

void ApplicationActivity::OnAway(bool away) {
  isPaused = away;
  PauseLevelIfAway();
}

void ApplicationActivity::PauseLevelIfAway() {
  auto* level = GamePlay::GamePlayManager::Instance();
  // An open popup or a lesson already holds the screen, so the pause popup must not come on top of
  // it.
  if (!isPaused || !level || !level->inGame || !PopupManager::Instance().IsNoActivePopup() ||
      GamePlay::TutorialController::hasTut)
    return;
  if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->OnClickBtnPause();
}
