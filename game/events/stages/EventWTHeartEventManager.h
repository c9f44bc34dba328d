#pragma once

namespace EventWT {

// The hearts of the world tour. It never runs yet, so none is lost or regained.
class HeartEventManager {
 public:
  static void Update() {}
  static void Minus() {}
  static void AddUnlimit(int seconds);
};

}  // namespace EventWT
