#pragma once

#include "engine/canvas/Button.h"
#include "engine/object/Singleton.h"
#include "game/map/PlayButton.h"

// The screen over the picture of the restaurant being decorated, there exactly while that scene is.
class UIDecorateController : public SingletonOnce<UIDecorateController>, public PlayButton {
 public:
  static inline bool preventTouch = false;  // something is being shown

  Ref<Node> iconNoti;  // something can be done
  Ref<Button> btnBack, btnMenu, btnPlay;

  void OnEnable() override;
  void OnStart() override;

  void OnClickBtnPlay();
  void OnClickBtnBack();
  void OnClickBtnMenu();  // the things to do
  void CheckShowIconNoti();
  // The camera goes there, and taps wait until that is seen.
  void ShowItemNow(const Node& target);
  static void ResetTouch() { preventTouch = false; }

  FIELDS(UIDecorateController, iconNoti, btnBack, btnMenu, btnPlay, skeletonBtnPlay, txtLevel, txtLevelHard)
};
