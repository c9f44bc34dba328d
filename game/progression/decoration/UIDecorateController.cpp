/*
 * Handles the buttons over the decorated picture: the menu opens the task list, back returns to
 * the map, and play starts a level. The three handlers do nothing while the static preventTouch is
 * set. ShowItemNow sets it, and ResetTouch clears it, both when the screen is enabled and when
 * ResourceFile has finished showing a thing.
 */
#include "game/progression/decoration/UIDecorateController.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/map/UIMap.h"
#include "game/progression/decoration/DecorateController.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UITaskDecorate.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(UIDecorateController);

using Decorate::DecorateManager;

void UIDecorateController::OnEnable() {
  // The flag is static and outlives the screen, so one left set by a show that was cut short would
  // block the buttons here.
  ResetTouch();
  CheckShowIconNoti();
  UpdateUiBtnPlay();
}

void UIDecorateController::OnStart() {
  btnBack->AddListener({this, &UIDecorateController::OnClickBtnBack});
  btnMenu->AddListener({this, &UIDecorateController::OnClickBtnMenu});
  btnPlay->AddListener({this, &UIDecorateController::OnClickBtnPlay});
}

void UIDecorateController::CheckShowIconNoti() {
  iconNoti->SetActive(DecorateManager::CheckCanDecoAnyItem());
}

void UIDecorateController::OnClickBtnMenu() {
  if (!preventTouch) Popups::Open<Decorate::UITaskDecorate>();
}

void UIDecorateController::OnClickBtnBack() {
  if (preventTouch) return;
  Decorate::DecorateDataManager::Instance().ClearCache();
  TopBarManager::Instance().HideTopBar();
  TopBarManager::Instance().ClearTopBarConfig();
  AudioManager::Instance().SetPreviousHotelPlayMapToDefault();
  AudioManager::Instance().ResetMusicMap();
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
}

void UIDecorateController::ShowItemNow(const Node& target) {
  // Nothing in this method clears the flag again. Whoever calls it has to call ResetTouch when the
  // show is over.
  preventTouch = true;
  if (auto* scene = Decorate::DecorateController::Instance())
    scene->cameraController->AddCameraTarget(target);
}

void UIDecorateController::OnClickBtnPlay() {
  if (preventTouch) return;
  // The event is sent only if UIMap::Play returns true.
  if (UIMap::Play(nextLevelId, isHideReplay)) GameAnalytics::TrackEvent("ClickBtnPlayFromDecorate");
}
