#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "game/minigames/common/MiniGameFiles.h"

// The levels of a mini-game and what holds for all of them, read once per run of the program.
template <class Level, class General>
struct MiniGameData {
  static inline std::vector<Level> ListLevel;
  static inline std::optional<General> genralData;

  // False when either file is damaged; then nothing is kept, and the next try reads them again.
  static bool Load(const std::string& folder) {
    if (genralData) return true;
    auto levels = MiniGameFiles::Read<std::vector<Level>>(folder + "/DataFile.json");
    auto general = MiniGameFiles::Read<General>(folder + "/GeneralData.json");
    if (!levels || !general) return false;
    if (levels->empty() || !std::ranges::all_of(*levels, &Level::IsSound) || !general->IsSound()) {
      MiniGameFiles::Report(folder, "cannot be played by its numbers");
      return false;
    }
    ListLevel = std::move(*levels);
    genralData = std::move(general);
    return true;
  }

  // None after the last one.
  static const Level* GetDataLevel(int level) {
    bool isThere = level >= 1 && level <= static_cast<int>(ListLevel.size());
    return isThere ? &ListLevel[static_cast<size_t>(level - 1)] : nullptr;
  }
};
