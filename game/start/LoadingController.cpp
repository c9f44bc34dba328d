/*
 * Runs the loading screen from its appearance to its end. OnEnable silences the audio, empties the
 * bar and picks a tip; SwitchScene later fills the bar and calls back once it is full. The percent
 * text is read from the bar's own fill, so the two cannot drift apart.
 */
#include "game/start/LoadingController.h"

#include "engine/data/Random.h"
#include "engine/object/Scenes.h"
#include "engine/time/Calm.h"
#include "game/core/AtStart.h"
#include "game/core/SceneName.h"
#include "game/core/text/I18nExtension.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(LoadingController);
COMPONENT(LoadingControllerNew);
AT_START(Foreground::hasLoadingScreen = [] { return LoadingController::Instance() != nullptr; });

void LoadingController::OnEnable() {
  // Holds only while the screen is enabled; OnDisable puts it back to 1.
  hurry = 4;
  AudioManager::Instance().StopAll();
  if (Scenes::Active() == SCENE_NAME::DECORATE)
    PopupManager::Instance().ClosePopups(UIConstants::UITaskDecorate);
  imgFillAmount->SetFill(0);
  InitTip();
  ShowPercent();
}

void LoadingController::OnDisable() { hurry = 1; }

void LoadingController::InitTip() {
  I18nExtension::SetTextI18n(txtTips.Get(), "Loading/tip_" + std::to_string(Random::Range(1, 14)));
}

void LoadingController::ShowPercent() {
  // The cast cuts off the fraction: a fill of 0.756 shows 75, and 100 appears only at a full bar.
  int percent = static_cast<int>(imgFillAmount->fill * 100);
  I18nExtension::SetTextI18n(txtLoading.Get(), "loading", {{"NUM", std::to_string(percent)}});
}

void LoadingController::SwitchScene(Action<> callBack) {
  Tween::Fill(imgFillAmount.Get(), 1, 1)
      .OnStep({this, &LoadingController::ShowPercent})
      .OnComplete({this, [=, this] {
                     // Shows the final number before the callback, which may take this screen
                     // away.
                     ShowPercent();
                     callBack();
                   }});
}

void LoadingController::OnShow() {
  node().SetActive(true);
  Raise();
  OnShowAnimation();
}

// Counts the shared order up first, so the screen lands one above the highest number given out so
// far.
void LoadingController::Raise() { canvas->SetSorting(SortingLayer::UILayer, ++PopupManager::sortingOrder); }

void LoadingController::OnHideAnimation() {
  SetHideCallBack();
  // The button may be missing or have no image; then there is nothing to fade.
  if (Image* backdrop = btnOutSide ? btnOutSide->GetComponent<Image>() : nullptr)
    Tween::Fade(backdrop, 0, 0.15f).UseRealTime();
}
