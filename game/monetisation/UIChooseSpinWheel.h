#pragma once

#include "engine/object/Singleton.h"

// Asks which of the loyalty wheels to turn. Not built yet, so it is never open.
class UIChooseSpinWheel : public SingletonOnce<UIChooseSpinWheel> {
 public:
  void OnClickBtnSilver() {}
};
