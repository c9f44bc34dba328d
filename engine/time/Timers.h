#pragma once

#include "engine/object/Action.h"

// Delayed and repeated calls that are told apart by what they call. Used through Component::Invoke.
class Timers {
 public:
  static void Start(Action<> action, float seconds, float every);  // every 0: once
  static void Cancel(const Action<>& action);
  static bool IsPending(const Action<>& action);
  static void Step();
  static void Clear();
};
