#pragma once

namespace GoldenTicket {

// Asks the server when the golden ticket runs. It is not asked yet, so it never does.
class APIManager {
 public:
  static void GetEventData() {}
};

}  // namespace GoldenTicket
