#pragma once

#include "engine/object/Component.h"

// The game's timers. They count real time, so neither a paused level nor a slowed one stops them, and they
// end when the component's object is switched off.
class TimerExtensions {
 public:
  // Calls the action after `delay` seconds and then again `repeatRate` seconds after the end of each call.
  static RoutineHandle InvokeRepeatingSafe(Component* component, Action<> action, double delay,
                                           double repeatRate);
  static RoutineHandle InvokeRepeatingSafe2(Component* component, Action<> action, double delay,
                                            double repeatRate) {
    return InvokeRepeatingSafe(component, std::move(action), delay, repeatRate);
  }
  static RoutineHandle InvokeSafe(Component* component, Action<> action, double delayInSeconds);

  static Routine InvokeSafeRoutine(Action<> action, double delayInSeconds);
  static Routine InvokeSafeRepeatingRoutine(Action<> action, double delay, double repeatRate);
};
