#pragma once

#include "engine/device/Device.h"

// Adverts need memory; a phone that has little left would end the game instead.
class AdMemoryChecker {
 public:
  static bool IsLow() { return Device::FreeMemory() <= 250; }
};
