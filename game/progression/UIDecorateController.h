#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/effects/Puppet.h"
#include "engine/object/Singleton.h"

// The screen over the picture of the restaurant being decorated, there exactly while that scene is.
class UIDecorateController : public SingletonOnce<UIDecorateController> {
 public:
  static inline bool preventTouch = false;  // something is being shown

  Ref<Node> iconNoti;  // something can be done
  Ref<Button> btnBack, btnMenu, btnPlay;
  Ref<Puppet> skeletonBtnPlay;
  Ref<Text> txtLevel, txtLevelHard;  // one of them is shown
  int nextLevelId = 1;
  bool isLevelRePlay = false;  // beyond the restaurant's last level
  bool isHideReplay = false;   // and there is nothing to play again

  void OnEnable() override;
  void OnStart() override;

  void OnClickBtnPlay();
  void OnClickBtnBack();
  void OnClickBtnMenu();  // the things to do
  void CheckShowIconNoti();
  void UpdateUiBtnPlay();
  // The camera goes there, and taps wait until that is seen.
  void ShowItemNow(const Node& target);
  static void ResetTouch() { preventTouch = false; }

  FIELDS(UIDecorateController, iconNoti, btnBack, btnMenu, btnPlay, skeletonBtnPlay, txtLevel, txtLevelHard)

 private:
  void ShowLook(const char* animation, bool isHard, const std::string& number);
};
