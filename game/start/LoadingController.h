#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The loading screen: a bar that fills once the next scene is ready, and a tip.
class LoadingController : public SingletonOnce<LoadingController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UILoading;

  Ref<Image> imgFillAmount;
  Ref<Text> txtLoading, txtTips;

  void OnEnable() override;
  void OnDisable() override;
  void OnShow() override;
  void OnShowAnimation() override { SetShowCallBack(); }  // it fills the screen at once
  void OnHideAnimation() override;
  void Raise();  // above all that has opened meanwhile
  // Fills the bar, and then calls back.
  virtual void SwitchScene(Action<> callBack);
  virtual void InitTip();

  FIELDS(LoadingController, imgFillAmount, txtLoading, txtTips)

 private:
  void ShowPercent();
};

// The same with a plainer look, for GameSceneManager::LoadSceneNew.
class LoadingControllerNew : public LoadingController {
 public:
  static constexpr const char* Path = UIConstants::UILoadingNew;
};
