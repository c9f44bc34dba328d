#pragma once

#include "engine/canvas/Text.h"
#include "engine/effects/Puppet.h"

// The Play button of the screens that have one: it bears the number of the level that comes next in the
// current restaurant, and the colour of its kind.
class PlayButton {
 public:
  Ref<Puppet> skeletonBtnPlay;
  Ref<Text> txtLevel, txtLevelHard;  // one of them is shown
  int nextLevelId = 1;
  bool isLevelRePlay = false;  // beyond the restaurant's last level
  bool isHideReplay = false;   // and there is nothing to play again

  void UpdateUiBtnPlay();

 private:
  void ShowLook(const char* animation, bool isHard, const std::string& number);
};
