#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableStarterPackFailure;

// Packs that are offered after lost levels. None is offered yet.
class FailurePackManager {
 public:
  static inline std::shared_ptr<const TableStarterPackFailure> tableConfigs;
  static Action<> CanAutoPopupFailurePack() { return {}; }
};
