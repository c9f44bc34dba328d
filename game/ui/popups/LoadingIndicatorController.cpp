/*
 * Shows that something is awaited, above the popups opened before it. Init starts two delays in
 * real time: one gives up after the given time, the other makes the pictures visible if the wait
 * drags on. Disabling ends both, so neither fires for an indicator that has been closed.
 */
#include "game/ui/popups/LoadingIndicatorController.h"

#include "engine/time/Time.h"
#include "game/data/GameUtils.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/MapBehind.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(LoadingIndicatorController);

static constexpr float kDim = 0.8f;

void LoadingIndicatorController::OnShow() {
  node().SetActive(true);
  if (!canvas) canvas = node().GetOrAddComponent<Canvas>();
  canvas->SetSorting(canvas->layer, PopupManager::GetSortingLayer(1));
  OnShowAnimation();
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Popup);
}

void LoadingIndicatorController::Init(float time, Action<> onHide) {
  imgProgress->SetFill(0);
  imgProgress->node().SetActive(true);
  // The caller hears of the timeout first, and only then does the indicator begin to close.
  tween_ = Tween::Delay(this, time, [this, onHide] {
             onHide();
             OnHideAnimation();
           }).UseRealTime();
  bool isForAdvert = suffixName == "Ads";
  imgProgress->SetAlpha(isForAdvert ? kDim : 0);
  // With the suffix "Ads" the progress shows at 0.8 from the start and no hold is added here. Any
  // other wait begins unseen, yet holds the level at once.
  if (!isForAdvert) {
    imgBg->SetAlpha(0);
    node().AddComponent<HoldsLevel>();
  }
  // A short wait is not worth a sign.
  tweenAlpha_ = Tween::Delay(this, 1.5f, [this] {
                  imgBg->SetAlpha(kDim);
                  imgProgress->SetAlpha(1);
                }).UseRealTime();
}

void LoadingIndicatorController::OnUpdate() {
  timeElapsed += Time::RealDelta();
  // The fill goes from 0 to 1 each second and starts over at 0; what was above 1 is dropped.
  if (timeElapsed > 1) timeElapsed = 0;
  imgProgress->SetFill(timeElapsed);
}

void LoadingIndicatorController::SetHideCallBack() {
  // Leaves the pool before hideCallBack runs, so that Foreground no longer counts this indicator
  // when the callback asks for room.
  PopupManager::Instance().CloseLoadingIndicator(popupName, this, suffixName);
  hideCallBack();
  if (GameUtils::InSceneMap() && MapBehind::Instance()) MapBehind::Instance()->RefreshButtonOnMap();
}

void LoadingIndicatorController::OnDisable() {
  tween_.Kill();
  tweenAlpha_.Kill();
}

void LoadingIndicatorController::OnDestroy() {
  tween_.Kill();
  UIPopup::OnDestroy();
}
