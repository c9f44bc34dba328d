#pragma once

namespace EventChefRace {

// Asks the server when the chef race runs. It is not asked yet, so none does.
class APIManager {
 public:
  static void GetEventTimeData() {}
  static void ResetData() {}
};

}  // namespace EventChefRace
