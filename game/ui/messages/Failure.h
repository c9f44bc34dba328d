#pragma once

#include "engine/object/Action.h"

// The end of something that the player waited for and didn't get. Whoever asked for it may show that in
// whatever way suits; if he shows nothing, the player is told here. So no wait ends in silence, and none in
// two messages.
class Failure {
 public:
  enum Cause { NoAnswer, Refused };
  static constexpr const char* kBox = "Failure";  // the name of the message box that tells it

  static void End(Cause cause, const Action<>& ending);
  // Called by whatever shows the player something, and by who has made up for the failure.
  static void NoteHandled() { ++handled; }

  // Whether the player is just being asked something that explains it. Then nothing else is told, and what
  // has been told already goes.
  static inline bool (*isExplained)() = [] { return false; };
  static void TakeBack();

  // Of the request that is being ended, or was ended last.
  static inline Cause lastCause = NoAnswer;

 private:
  static void Tell(Cause cause);
  static inline int handled = 0;
};
