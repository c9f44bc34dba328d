#pragma once

#include <string>

#include "engine/data/Json.h"

// What the phone remembers of the game between runs, beside the game's own saved values: notifications to
// come, answers to the consent form, unfinished purchases. One JSON file.
class DeviceMemory {
 public:
  static Json& Of(const std::string& service);  // an object; call Changed after a change
  static void Changed() { isChanged = true; }

  static void Open(const std::string& file);
  static void Step();  // writes what has changed
  static void Close();

 private:
  static inline bool isChanged = false;
};
