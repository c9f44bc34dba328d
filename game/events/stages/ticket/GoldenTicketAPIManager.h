#pragma once

class EventKeeper;

namespace GoldenTicket {

// When the golden ticket runs, as the server says.
class APIManager {
 public:
  static void GetEventData();
  static int GetEventTimeLeft();  // seconds in which points are earned and tickets are sold; below 1: over
  static int GetTimeShowEvent();
  static bool HasGetEventData();
  static int EventId();  // -1 without an event
  static void ResetData();
  static void ClearAllData();  // the account is another one
  static EventKeeper& Keeper();
};

}  // namespace GoldenTicket
