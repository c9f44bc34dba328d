/*
 * Maps the game's names of packed files to places on disk and keeps account of one run. IsFresh
 * and Write both enter their target in wanted_, and RemoveOthers deletes from the two output trees
 * whatever is not in that set, so it has to come after all targets have been asked for. PathOf
 * depends on downloadedRestaurants, which therefore has to be filled before the first target is
 * named.
 */
#include "tools/pack/Packing.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "engine/data/Files.h"

namespace fs = std::filesystem;

// RemoveOthers compares paths as text. With "out/" PathOf would give "out//a", but the folder's
// iterator "out/a", and the wanted file would be deleted. A lone "/" stays.
static std::string WithoutSlash(std::string path) {
  while (path.size() > 1 && path.back() == '/') path.pop_back();
  return path;
}

Packing::Packing(std::string content, const std::string& output)
    : content(std::move(content)), output(WithoutSlash(output)), apart(this->output + "-downloaded") {}

void Packing::Report(const std::string& mistake) {
  fmt::print(stderr, "{}\n", mistake);
  ++mistakes_;
}

// Its kitchen, levels and sounds lie in folders "Restaurant3", its atlases and its map are named
// "atlas3.rgba" or "MapBg3.xml".
std::string Packing::PathOf(const std::string& target) const {
  if (target.starts_with("screens/MiniGames/") || target.starts_with("atlas/minigame_"))
    return apart + "/minigames/" + target;
  for (int restaurant : downloadedRestaurants) {
    std::string number = std::to_string(restaurant), tree = apart + "/restaurant" + number + "/";
    // The slash after the number keeps restaurant 3 from claiming "/Restaurant30/"; the names
    // below are compared whole for the same reason.
    if (target.find("/Restaurant" + number + "/") != target.npos) return tree + target;
    std::string plain = target.substr(0, target.find('.'));
    for (const char* name : {"atlas/atlas", "atlas/upgrade", "atlas/map", "atlas/decorate",
                             "screens/Maps/MapBg", "screens/Decorations/decorate"})
      if (plain == name + number) return tree + target;
  }
  return output + "/" + target;
}

bool Packing::IsFresh(const std::string& target, fs::file_time_type changed) {
  Keep(target);
  std::error_code error;
  auto made = fs::last_write_time(PathOf(target), error);
  // A missing target sets the error and so counts as stale. Equal times count as stale too.
  return !error && made > changed;
}

void Packing::Write(const std::string& target, std::string_view bytes) {
  Keep(target);
  if (!Files::Write(PathOf(target), bytes)) Report(PathOf(target) + ": cannot be written");
}

void Packing::RemoveOthers() const {
  std::vector<fs::path> others;
  std::error_code error;
  for (const std::string& folder : {output, apart})
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
      if (entry.is_regular_file() && !wanted_.count(entry.path().string())) others.push_back(entry.path());
  // Removed only after both walks have ended, as a folder should not change under its iterator.
  for (const fs::path& path : others) fs::remove(path, error);
}

void Packing::Each(const std::string& folder, const std::string& ending,
                   const std::function<void(const fs::directory_entry&, const std::string&)>& visit) const {
  fs::path root = content + "/" + folder;
  if (!fs::exists(root)) return;
  std::vector<fs::directory_entry> files;
  for (const auto& entry : fs::recursive_directory_iterator(root))
    if (entry.is_regular_file() && (ending.empty() || entry.path().extension() == ending))
      files.push_back(entry);
  // The file system gives no fixed order; sorting makes each run visit the files alike.
  std::sort(files.begin(), files.end());
  for (const auto& file : files) visit(file, fs::relative(file.path(), root).string());
}

fs::file_time_type Newest(const fs::path& path) {
  auto newest = fs::file_time_type::min();
  if (!fs::exists(path)) return newest;
  if (fs::is_directory(path))
    for (const auto& entry : fs::recursive_directory_iterator(path))
      newest = std::max(newest, entry.last_write_time());
  // The folder's own time counts too, since it changes when a file in it is deleted.
  return std::max(newest, fs::last_write_time(path));
}

int LineAt(std::string_view text, size_t place) {
  return 1 + static_cast<int>(std::count(
                 text.begin(), text.begin() + static_cast<ptrdiff_t>(std::min(place, text.size())), '\n'));
}
