#pragma once

#include "engine/object/Singleton.h"

// The screen of the decoration scene, there exactly while that scene is. Not built yet, so it is never
// open.
class UIDecorateController : public SingletonOnce<UIDecorateController> {
 public:
  void OnClickBtnBack() {}
  void OnClickBtnPlay() {}
};
