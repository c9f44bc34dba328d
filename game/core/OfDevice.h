#pragma once

#include <initializer_list>
#include <string_view>

// Saved keys that belong to the device, the login or the consent, and not to the saved game: they stay when
// another player is here, and the server never hears of them. Stands right after the key:
//
//   static constexpr const char* kKey = "iap_requests";
//   OF_DEVICE(kKey);
#define OF_DEVICE(...) OF_DEVICE_IN(__LINE__, false, __VA_ARGS__)
// Those that stay only until the player signs out. Who signs in is still the same person.
#define OF_DEVICE_UNTIL_SIGN_OUT(...) OF_DEVICE_IN(__LINE__, true, __VA_ARGS__)
#define OF_DEVICE_IN(line, ...) OF_DEVICE_AT(line, __VA_ARGS__)
#define OF_DEVICE_AT(line, endsAtSignOut, ...) \
  [[maybe_unused]] static inline const bool ofDeviceInLine##line = OfDevice::Add(endsAtSignOut, {__VA_ARGS__})

class OfDevice {
 public:
  static bool Has(std::string_view key);
  static bool HasUntilSignOut(std::string_view key);
  static bool Add(bool endsAtSignOut, std::initializer_list<std::string_view> keys);
};
