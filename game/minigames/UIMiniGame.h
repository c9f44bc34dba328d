#pragma once

#include "engine/object/Singleton.h"

// The popup that lists the mini-games. Not built yet, so it is never open.
class UIMiniGame : public SingletonOnce<UIMiniGame> {
 public:
  void OnClickBtnInfor() {}
  void OnClickBtnShop() {}
  void HideInfor() {}
  void AddFocusTutToFirstGame() {}
  void OnClickBallShotGame() {}
};
