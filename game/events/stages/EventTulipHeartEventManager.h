#pragma once

namespace EventTulip {

// The hearts of the tulip event. It never runs yet, so none is lost or regained.
class HeartEventManager {
 public:
  static void Update() {}
  static void Minus() {}
  static void AddUnlimit(int seconds);
};

}  // namespace EventTulip
