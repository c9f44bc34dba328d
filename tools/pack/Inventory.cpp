/*
 * Records files as lines of size, time and path, and later checks such a record against the disk.
 * Of and RemoveDamaged share StateOf, so both sides of the comparison are written alike.
 */
#include "tools/pack/Inventory.h"

#include <fmt/format.h>

#include <filesystem>
#include <sstream>

namespace fs = std::filesystem;

// "SIZE TIME"; empty when there is no such file.
static std::string StateOf(const fs::path& file) {
  std::error_code error;
  auto size = fs::file_size(file, error);
  auto time = fs::last_write_time(file, error);
  return error ? "" : fmt::format("{} {}", size, time.time_since_epoch().count());
}

std::string Inventory::Of(const std::vector<std::string>& folders) {
  std::string lines;
  std::error_code error;
  for (const std::string& folder : folders)
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
      if (entry.is_regular_file()) lines += StateOf(entry.path()) + " " + entry.path().string() + "\n";
  return lines;
}

bool Inventory::RemoveDamaged(const std::string& inventory) {
  bool isDamaged = false;
  std::istringstream lines(inventory);
  std::string size, time, path;
  // get() takes the one space after the time, so that getline gets the path exactly, with any
  // spaces of its own.
  while (lines >> size >> time && lines.get() && std::getline(lines, path)) {
    // A missing file has the state "", which no record equals, so it counts as damaged and its
    // removal does nothing.
    if (StateOf(path) == size + " " + time) continue;
    isDamaged = true;
    fs::path file = path;
    std::error_code error;
    fs::remove(file, error);
    // An atlas is made as a whole, and again only when its index is missing.
    if (file.extension() == ".rgba") fs::remove(file.replace_extension(".json"), error);
  }
  return isDamaged;
}
