#pragma once

// The Easter offer. Only what this run remembers of it is kept yet.
class EasterDayManager {
 public:
  static inline bool autoPopupCalled = false;
};
