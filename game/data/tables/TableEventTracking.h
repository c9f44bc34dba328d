#pragma once

#include <string>
#include <vector>

#include "game/data/tables/TableBase.h"

// Which analytics events are also reported to the attribution service, and under which token.
struct EventTrackingData {
  std::string firebase_event;
  std::string adjust_event;
  int enable_track = 0;
  FIELDS(EventTrackingData, firebase_event, adjust_event, enable_track)
};

struct TableEventTracking : ConfigTable<TableEventTracking> {
  static constexpr const char* FILE_NAME = "table_event_tracking.json";
  std::vector<EventTrackingData> configs;
  auto& Content() { return configs; }
};
