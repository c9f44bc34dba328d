#pragma once

#include "game/events/EventRequests.h"

namespace EventOcean::API {

using EventModel = EventWindow;

// Knows when the ocean event runs, and keeps the player's progress to one run of it.
class APIManager {
 public:
  static void GetEventData();  // waits for the server's clock
  static void ClearAllData();  // the account is another one
  // Forgets the run's progress, the leftovers too.
  static void ResetData();

  static const EventModel* GetCurrentEvent();
  static bool HasGetEventData();
  // In seconds, 0 or less once it is over.
  static int GetEventTimeLeft();  // to play
  static int GetTimeShowEvent();
};

}  // namespace EventOcean::API
