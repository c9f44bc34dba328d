#pragma once

#include "engine/canvas/Button.h"
#include "engine/object/Singleton.h"

enum class RewardType;

// The backpack's popup. Not built yet, so it is never open.
class UIBackPack : public SingletonOnce<UIBackPack> {
 public:
  Ref<Button> btnConvert;
  void AutoSelectItem(RewardType) {}
};
