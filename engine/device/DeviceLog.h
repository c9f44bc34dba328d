#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

// What the game told the phone's services, in order: analytics events and user properties, attribution,
// opened addresses, purchases, adverts, notifications. Written to the file device.log beside the saved
// values; a game without a window also remembers it, for the tests and robots that play it.
class DeviceLog {
 public:
  struct Entry {
    std::string
        service;  // "analytics", "property", "attribution", "url", "store", "advert", "notification", ...
    std::string name;
    Json values;  // an object
  };

  static void Add(std::string service, std::string name, Json values = Json::MakeMap());
  static const std::vector<Entry>& Entries();
  // The latest of that name, or none.
  static const Entry* Last(std::string_view service, std::string_view name);
  static int Count(std::string_view service, std::string_view name);
  static void Clear();

  // The program's side.
  static void Open(const std::string& file, bool remembers);
  static void Close();
};
