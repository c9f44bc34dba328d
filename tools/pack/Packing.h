#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <string_view>

// One run of the pack tool: where it reads and writes, what it has made, and the mistakes that it has found.
class Packing {
 public:
  Packing(std::string content, const std::string& output);

  const std::string content, output;
  const std::string apart;  // beside the output: what downloaded restaurants and mini-games are made of

  void Report(const std::string& mistake);  // "file:line: what is wrong"
  int Mistakes() const { return mistakes_; }

  // Targets are named as the game does, below the content. What belongs to a downloaded restaurant or a
  // mini-game lies in a tree of its own, so that it is not part of the game.
  std::string PathOf(const std::string& target) const;
  std::set<int> downloadedRestaurants;

  // Whether a target is newer than what it is made of. It counts as wanted from then on.
  bool IsFresh(const std::string& target, std::filesystem::file_time_type changed);
  void Write(const std::string& target, std::string_view bytes);
  void Keep(const std::string& target) { wanted_.insert(PathOf(target)); }
  // Removes what no step has asked for: its source is gone.
  void RemoveOthers() const;

  // Each file below a folder of the content, in order; with its path from there.
  void Each(const std::string& folder, const std::string& ending,
            const std::function<void(const std::filesystem::directory_entry& file, const std::string& path)>&
                visit) const;

 private:
  std::set<std::string> wanted_;
  int mistakes_ = 0;
};

// The newest change of anything below a folder, or of a file.
std::filesystem::file_time_type Newest(const std::filesystem::path& path);

// The line in which a place of a text lies, from 1.
int LineAt(std::string_view text, size_t place);
