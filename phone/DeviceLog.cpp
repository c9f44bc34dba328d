// Nobody reads it on a phone, where it would go into the browser's store with each saving.
#include "engine/device/DeviceLog.h"

#include <cstdio>

void DeviceLog::Add(std::string, std::string, Json) {}
void DeviceLog::Open(const std::string& path, bool) { std::remove(path.c_str()); }  // it was written once
void DeviceLog::Close() {}
