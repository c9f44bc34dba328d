#pragma once

#include "engine/canvas/Image.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Holds the screen while something is awaited. Shows itself only when that takes long, and gives up after a
// time.
class LoadingIndicatorController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UILoadIndicator;

  Ref<Image> imgProgress, imgBg;
  float timeElapsed = 0;

  void Init(float time, Action<> onHide);
  using UIPopup::Init;

  void OnShow() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override;
  void SetHideCallBack() override;

  FIELDS(LoadingIndicatorController, imgProgress, imgBg)

 private:
  Tween tween_, tweenAlpha_;
};
