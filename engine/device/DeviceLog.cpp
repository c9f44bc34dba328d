/*
 * Sends each entry to two places that work independently: a text file, if one could be opened, and
 * a list in memory, if Open asked for it. Last and Count look only at the list, so they find
 * nothing in a run that does not remember.
 */
#include "engine/device/DeviceLog.h"

#include <fmt/format.h>

#include <cstdio>
#include <utility>

static std::vector<DeviceLog::Entry> entries;
static std::FILE* file = nullptr;
static bool isRemembered = false;

void DeviceLog::Add(std::string service, std::string name, Json values) {
  // Must come before the next line, which moves the texts and values away.
  if (file) fmt::print(file, "{} {} {}\n", service, name, values.Write());
  if (isRemembered) entries.push_back({std::move(service), std::move(name), std::move(values)});
}

const std::vector<DeviceLog::Entry>& DeviceLog::Entries() { return entries; }

// Searches from the newest entry back. The pointer may dangle after the next Add or Clear.
const DeviceLog::Entry* DeviceLog::Last(std::string_view service, std::string_view name) {
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
    if (entry->service == service && entry->name == name) return &*entry;
  return nullptr;
}

int DeviceLog::Count(std::string_view service, std::string_view name) {
  int count = 0;
  for (const Entry& entry : entries) count += entry.service == service && entry.name == name;
  return count;
}

void DeviceLog::Clear() { entries.clear(); }

void DeviceLog::Open(const std::string& path, bool remembers) {
  // Ends an earlier log first, so its file is not leaked and its entries do not mix with the new
  // ones.
  Close();
  isRemembered = remembers;
  // Each run begins anew; line by line, so that a reader sees what has just happened.
  file = std::fopen(path.c_str(), "w");
  if (file) std::setvbuf(file, nullptr, _IOLBF, 1 << 12);
}

void DeviceLog::Close() {
  if (file) std::fclose(std::exchange(file, nullptr));
  entries.clear();
}
