#pragma once

#include <string>
#include <vector>

// What the tool has made, file by file, so that its next run makes again what was damaged since.
class Inventory {
 public:
  // All files of the folders, with their sizes and times.
  static std::string Of(const std::vector<std::string>& folders);
  // Removes the files that are not as they were. Whether there were any, or others are missing.
  static bool RemoveDamaged(const std::string& inventory);
};
