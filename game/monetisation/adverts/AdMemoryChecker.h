#pragma once

#include "engine/device/Device.h"
#include "engine/object/Action.h"

// Adverts need memory; a phone that has little left would end the game instead.
class AdMemoryChecker {
 public:
  static inline Action<> s_OnLowMemory;

  static bool IsLow() { return Device::FreeMemory() <= 250; }
  // For whoever would spare a small phone that is short of memory; s_OnLowMemory hears of it too.
  static bool IsDeviceWeak() {
    bool isWeak = Device::Info().totalMemory <= 1024 && IsLow();
    if (isWeak) s_OnLowMemory();
    return isWeak;
  }
};
