#pragma once

#include <initializer_list>
#include <utility>

#include "engine/object/Guarded.h"
#include "game/core/EventManager.h"
#include "game/core/device/AnalyticData.h"

// One change of a balance, as the analytics hear of it.
struct BalanceReport {
  int change, before, after;

  // Adds the change and the details to what the caller has to say, and sends it all.
  void Send(const char* event, AnalyticData data,
            std::initializer_list<std::pair<const char*, Json>> details) const;
  // The detail that says which popups led to the change.
  static std::pair<const char*, Json> Step();
};

// Has a shown balance read anew. A screen that fails at it must not keep the caller from handing out what was
// paid for.
template <class Event>
void Tell(const Event& event, bool wanted = true) {
  if (wanted) Guarded("balance event", [&] { EventManager::Fire(event); });
}
