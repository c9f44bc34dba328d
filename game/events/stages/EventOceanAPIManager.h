#pragma once

namespace EventOcean::API {

// Asks the server when the ocean event runs. It is not asked yet, so it never does.
class APIManager {
 public:
  static void GetEventData() {}
  static void ClearAllData() {}
};

}  // namespace EventOcean::API
