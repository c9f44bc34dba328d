#pragma once

#include "engine/object/Singleton.h"

// The tools of testers, which the server allows to their devices alone: so far the map's button into any
// level.
class CheatManager : public SingletonPersistent<CheatManager> {
 public:
  bool isHideAds = false;  // rewards come without adverts

  bool IsEnableCheat() const { return isEnabled_; }
  void HideCheat();
  void CheckShowCheatBtn();  // asks the server whether this is a tester's device
  void RefreshUserSegmentInfo() {}
  void SetEndlessLv(int) {}

 private:
  bool isEnabled_ = false;
};
