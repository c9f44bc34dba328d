#pragma once

#include <memory>

struct TableEventTulip;

namespace EventTulip {

struct StageData;

// The tulip event. The server is not asked yet, so it never runs.
class APIManager {
 public:
  static inline std::shared_ptr<const TableEventTulip> table;

  static void SetData(std::shared_ptr<const TableEventTulip> newTable) { table = std::move(newTable); }
  static int GetTimeRemainEvent() { return 0; }
  static bool HotelDownloaded() { return false; }
  static void ClearAllData() {}
  static const StageData* GetCurrentStageData() { return nullptr; }
  static void ResetLevel() {}  // after a lost level
};

}  // namespace EventTulip
