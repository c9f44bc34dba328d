/*
 * Runs the buttons over the restaurant being decorated: back to the map, the task list and the
 * next level. Each time the screen is enabled it works out the next level and dresses the play
 * button; a tap on play hands that stored level and replay flag to UIMap. Showing an item sets the
 * static preventTouch, and all three tap handlers do nothing until ResetTouch clears it.
 */
#include "game/progression/UIDecorateController.h"

#include "game/core/AudioManager.h"
#include "game/core/GameAnalytics.h"
#include "game/core/GameSceneManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/stages/GoldenTicketManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/LevelManager.h"
#include "game/map/UIMap.h"
#include "game/progression/DecorateController.h"
#include "game/progression/DecorateDataManager.h"
#include "game/progression/DecorateManager.h"
#include "game/ui/PopupManager.h"
#include "game/ui/TopBarManager.h"
#include "game/ui/UIConstants.h"

COMPONENT(UIDecorateController);

using Decorate::DecorateManager;
using GamePlay::GamePlayManager;

// The touch block is static and outlives the screen, so it is lifted here; otherwise one left from
// an earlier visit would keep the buttons dead.
void UIDecorateController::OnEnable() {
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
  if (!preventTouch) PopupManager::Instance().OpenPopup(UIConstants::UITaskDecorate);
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
  preventTouch = true;
  if (auto* scene = Decorate::DecorateController::Instance())
    scene->cameraController->AddCameraTarget(target);
}

// --- the next level

void UIDecorateController::UpdateUiBtnPlay() {
  int restId = GamePlayManager::currentRes;
  nextLevelId = LevelManager::GetNextLevelPlay(restId);
  std::string number = std::to_string(nextLevelId);
  if (GoldenTicket::GoldenTicketManager::CanShowDropDownOnLevelGoal()) return ShowLook("blue", true, number);
  // A next level past the last one means the restaurant is finished: with 40 levels, 41 is a
  // replay. If there is no replay data either, the button carries no number.
  isLevelRePlay = nextLevelId > RestDataManager::GetTotalLevel(restId);
  isHideReplay = isLevelRePlay && !GamePlayDataManager::Instance().GetReplayDataByRestId();
  if (isHideReplay) return ShowLook("xanh", false, "");
  // Tested before the hard flag, so a challenge level that is also hard gets the challenge look.
  if (RestDataManager::IsLevelChallenge(nextLevelId, restId)) return ShowLook("hong", true, number);
  auto level = GamePlayDataManager::Instance().GetLevelData(nextLevelId);
  bool isHard = level && level->show_ui_hard == 1;
  ShowLook(isHard ? "tim" : "xanh", isHard, number);
}

// Both labels get the number, so isHard alone decides which one is seen.
void UIDecorateController::ShowLook(const char* animation, bool isHard, const std::string& number) {
  txtLevel->SetText(number);
  txtLevelHard->SetText(number);
  txtLevel->node().SetActive(!isHard);
  txtLevelHard->node().SetActive(isHard);
  skeletonBtnPlay->animation = animation;
  skeletonBtnPlay->loop = true;
  skeletonBtnPlay->Initialize();
}

void UIDecorateController::OnClickBtnPlay() {
  if (preventTouch) return;
  // The event is sent only when Play reports success, so refused taps are not counted.
  if (UIMap::Play(nextLevelId, isHideReplay)) GameAnalytics::TrackEvent("ClickBtnPlayFromDecorate");
}
