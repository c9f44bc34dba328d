/*
 * Runs actions after waits in real time, as routines that belong to the given component.
 */
#include "game/core/TimerExtensions.h"

RoutineHandle TimerExtensions::InvokeRepeatingSafe(Component* component, Action<> action, double delay,
                                                   double repeatRate) {
  return component->StartRoutine(InvokeSafeRepeatingRoutine(std::move(action), delay, repeatRate));
}

RoutineHandle TimerExtensions::InvokeSafe(Component* component, Action<> action, double delayInSeconds) {
  return component->StartRoutine(InvokeSafeRoutine(std::move(action), delayInSeconds));
}

// The action is taken by value, so the routine's own frame keeps it through the wait. A reference
// could outlive its target.
Routine TimerExtensions::InvokeSafeRoutine(Action<> action, double delayInSeconds) {
  co_await RealSeconds(delayInSeconds);
  action();
}

Routine TimerExtensions::InvokeSafeRepeatingRoutine(Action<> action, double delay, double repeatRate) {
  co_await RealSeconds(delay);
  // The loop has no exit of its own. A delay of 2 and a rate of 5 give calls about 2, 7 and 12
  // seconds after the start.
  while (true) {
    action();
    co_await RealSeconds(repeatRate);
  }
}
