#pragma once

#include <optional>
#include <string>
#include <string_view>

// Whole files, by path.
class Files {
 public:
  static std::optional<std::string> Read(const std::string& path);
  // Written beside and then renamed, so that a reader sees the old file or the new one. Makes missing
  // folders.
  static bool Write(const std::string& path, std::string_view bytes);
  static bool Exists(const std::string& path);
  static void Remove(const std::string& path);

  // A name from outside joined to a folder; none if the result would lie elsewhere.
  static std::optional<std::string> Inside(const std::string& folder, std::string_view name);
};
