#include "engine/data/Files.h"

#include <cstdio>
#include <filesystem>

namespace fs = std::filesystem;

std::optional<std::string> Files::Read(const std::string& path) {
  FILE* file = std::fopen(path.c_str(), "rb");
  if (!file) return std::nullopt;
  std::string bytes;
  char buffer[1 << 16];
  while (size_t count = std::fread(buffer, 1, sizeof(buffer), file)) bytes.append(buffer, count);
  bool whole = !std::ferror(file);
  std::fclose(file);
  return whole ? std::optional(std::move(bytes)) : std::nullopt;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
  std::error_code error;
  if (fs::path(path).has_parent_path()) fs::create_directories(fs::path(path).parent_path(), error);
  std::string beside = path + ".part";
  FILE* file = std::fopen(beside.c_str(), "wb");
  if (!file) return false;
  bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
  written = std::fclose(file) == 0 && written;
  if (written) fs::rename(beside, path, error);
  if (written && !error) return true;
  fs::remove(beside, error);
  return false;
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}

void Files::Remove(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
}

std::optional<std::string> Files::Inside(const std::string& folder, std::string_view name) {
  fs::path relative(name);
  if (name.empty() || relative.is_absolute() || name.find('\\') != name.npos || name.find('\0') != name.npos)
    return std::nullopt;
  for (const fs::path& part : relative)
    if (part == "..") return std::nullopt;
  // A link on the way must not lead out either.
  std::error_code error;
  fs::path root = fs::weakly_canonical(folder, error);
  fs::path target = fs::weakly_canonical(root / relative, error);
  if (error) return std::nullopt;
  auto [rootEnd, rest] = std::mismatch(root.begin(), root.end(), target.begin(), target.end());
  if (rootEnd != root.end() || rest == target.end()) return std::nullopt;
  return (fs::path(folder) / relative).string();
}
