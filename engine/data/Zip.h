#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Archives that come from outside, and so are not to be trusted.
class Zip {
 public:
  struct Limits {
    int64_t bytes = int64_t{1} << 30;  // unpacked
    int files = 20'000;
  };

  // Unpacks into a folder, over older files of the same names. An archive that is damaged, too large, holds
  // links, or names a place outside of the folder changes nothing there. Returns what is wrong with it, or an
  // empty text. `made` takes the names of the files.
  static std::string Unpack(const std::string& archive, const std::string& folder, const Limits& limits,
                            std::vector<std::string>* made = nullptr);
  static std::string Unpack(const std::string& archive, const std::string& folder,
                            std::vector<std::string>* made = nullptr) {
    return Unpack(archive, folder, Limits(), made);
  }

  // The same input gives the same archive, byte for byte. Pairs of name and content. False when it cannot be
  // written.
  static bool Pack(const std::string& archive, const std::vector<std::pair<std::string, std::string>>& files);
};
