/*
 * Holds the ocean event's shared table and answers the questions about its automatic popups with
 * empty actions.
 */
#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableOcean;

namespace EventOcean {

// The ocean event. It never runs yet.
class OceanManager {
 public:
  // Null until SetData has been called.
  static inline std::shared_ptr<const TableOcean> TableConfigs;

  static void SetData(std::shared_ptr<const TableOcean> table);
  static Action<> CanAutoShowConvertPopup() { return {}; }
  static Action<> CanAutoShowEventOnFirstTime() { return {}; }
  static Action<> CanAutoShowEventOnLastTime() { return {}; }
};

}  // namespace EventOcean
