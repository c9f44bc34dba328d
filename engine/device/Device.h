#pragma once

#include <string>

// What the stand-ins for the phone's services are told to do, by a test or a script.
class Device {
 public:
  static inline bool isOnline = true;

  // "advert ok/fail/none", "store ok/fail"; throws for anything else.
  static void Steer(const std::string& service, const std::string& outcome);
};
