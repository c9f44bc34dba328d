#pragma once

#include <exception>
#include <optional>
#include <string>

#include "engine/data/Fields.h"

// The data files of a downloaded mini-game.
class MiniGameFiles {
 public:
  // An enciphered file by its path below the folder "MiniGameResource", such as "CardGame/DataFile.json".
  // None when the game is not downloaded or the file is missing or damaged; the log says which.
  template <class T>
  static std::optional<T> Read(const std::string& path) {
    auto json = ReadJson(path);
    if (!json) return std::nullopt;
    try {
      return FromJson<T>(*json);
    } catch (const std::exception& error) {
      Report(path, error.what());
      return std::nullopt;
    }
  }
  static void Report(const std::string& path, const std::string& what);

 private:
  static std::optional<Json> ReadJson(const std::string& path);
};
