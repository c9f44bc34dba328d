#include "game/core/OfDevice.h"

#include <map>

// Whether each ends at sign-out. Made on first use: what is registered may be initialised before this file.
static std::map<std::string_view, bool>& Keys() {
  static std::map<std::string_view, bool> keys;
  return keys;
}

bool OfDevice::Add(bool endsAtSignOut, std::initializer_list<std::string_view> keys) {
  for (std::string_view key : keys) Keys()[key] = endsAtSignOut;
  return true;
}

bool OfDevice::Has(std::string_view key) {
  auto found = Keys().find(key);
  return found != Keys().end() && !found->second;
}
bool OfDevice::HasUntilSignOut(std::string_view key) {
  auto found = Keys().find(key);
  return found != Keys().end() && found->second;
}
