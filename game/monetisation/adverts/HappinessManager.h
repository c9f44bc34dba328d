#pragma once

// A short friendly task may take the place of a video that is not there, some times a day.
class HappinessManager {
 public:
  static bool ChecCanShowHappiness();
  static void CountShowHappiness();
};
