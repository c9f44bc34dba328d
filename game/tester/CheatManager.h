#pragma once

#include "engine/object/Singleton.h"

// The panel with which testers set values. It is not built yet.
class CheatManager : public SingletonPersistent<CheatManager> {
 public:
  bool IsEnableCheat() const { return false; }
  void RefreshUserSegmentInfo() {}
  void SetEndlessLv(int) {}
};
