#pragma once

#include <memory>

struct TableWorldTour;

namespace EventWT {

// The world tour. The server is not asked yet, so it never runs.
class EventManagers {
 public:
  static inline std::shared_ptr<const TableWorldTour> table;

  static void SetData(std::shared_ptr<const TableWorldTour> newTable) { table = std::move(newTable); }
  static int GetTimeRemainEvent() { return 0; }
  static bool CheckRandomFinish() { return false; }  // whether the levels are drawn
  static void ClearAllData() {}
};

}  // namespace EventWT
