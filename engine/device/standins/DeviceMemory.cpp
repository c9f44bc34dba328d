/*
 * Keeps one JSON map with a map for each service. Open reads it, and Step writes it back after
 * Changed was called.
 */
#include "engine/device/standins/DeviceMemory.h"

#include <utility>

#include "engine/data/Files.h"
#include "engine/data/Log.h"

static Json values = Json::MakeMap();
static std::string path;

Json& DeviceMemory::Of(const std::string& service) {
  Json& found = values[service];
  // Callers can use the result as a map even when the entry was absent or of another type.
  if (!found.IsMap()) found = Json::MakeMap();
  return found;
}

void DeviceMemory::Open(const std::string& file) {
  path = file;
  values = Json::MakeMap();
  try {
    if (auto text = Files::Read(path)) values = Json::Parse(*text);
    if (!values.IsMap()) values = Json::MakeMap();
  } catch (const JsonError& error) {
    Log::Warning("the phone has forgotten everything: " + std::string(error.what()));
  }
}

void DeviceMemory::Step() {
  // However many changes came since the last step, they cost one write.
  if (std::exchange(isChanged, false) && !path.empty()) Files::Write(path, values.Write());
}

void DeviceMemory::Close() {
  Step();
  path.clear();
}
