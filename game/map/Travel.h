#pragma once

#include "engine/object/Action.h"

// The way to another restaurant, from anywhere on the map.
class Travel {
 public:
  // Does something there; at once when the player is there already. The screen is held on the way. One that
  // is not on the device is offered for download instead, unless the caller has another answer to that.
  static void To(int restId, const Action<>& arrive, const Action<>& onMissing = {});

  // The same for an event's level: once it is over, or the event was closed without it, the player is back
  // where he was. Who travels on by himself stays there.
  static void Visit(int restId, const Action<>& arrive, const Action<>& onMissing = {});
  static void BeginVisit();
  static int EndVisit();  // where he was; 0 unless it is a visit
};
