/*
 * Reads the ball sort's configuration and stages from files and lets through only what passes its
 * checks. LoadLevelConfig keeps the configuration once Mistake finds nothing wrong, and LoadStage
 * builds a path from a difficulty and returns the stage if IsSound agrees. The lookups rely on
 * those checks having been made.
 */
#include "game/minigames/ball_sort/BallSortGameData.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Log.h"
#include "game/minigames/common/MiniGameFiles.h"

namespace Quenmara::MiniGame::BallSort::Data {

// A level outside all ranges gets the last one: with 1-10 and 11-20, level 25 plays by 11-20. The
// list must not be empty, which Mistake rules out.
const UserLevel& LevelConfig::RangeOf(int userLevel) const {
  auto holds = [&](const UserLevel& range) {
    return range.level_from <= userLevel && userLevel <= range.level_to;
  };
  auto found = std::ranges::find_if(user_level, holds);
  return found == user_level.end() ? user_level.back() : *found;
}

// The pointer leads into level_dificulty and is good only while that list is unchanged.
const LevelDifficulty* LevelConfig::Find(const std::string& difficulty) const {
  auto found = std::ranges::find(level_dificulty, difficulty, &LevelDifficulty::level_difficulty);
  return found == level_dificulty.end() ? nullptr : &*found;
}

// Returns the first mistake found, or an empty text when the configuration can be used.
std::string LevelConfig::Mistake() const {
  if (user_level.empty()) return "there are no levels";
  for (const UserLevel& range : user_level) {
    if (range.level_difficulty.empty()) return fmt::format("level {} has no difficulty", range.level_from);
    for (const std::string& name : range.level_difficulty) {
      const LevelDifficulty* difficulty = Find(name);
      if (!difficulty) return "there is no difficulty " + name;
      if (!IsAmount(difficulty->time) || !IsAmount(difficulty->point_each_tube, 0) ||
          !IsAmount(difficulty->min_level, 0) || !IsAmount(difficulty->max_level, difficulty->min_level))
        return name + " cannot be played";
    }
  }
  if (!IsAmount(time_added_percent)) return "more time adds nothing";
  return Rules().IsSound(true) ? "" : "prices or milestones are missing or wrong";
}

MiniGameRules LevelConfig::Rules() const {
  MiniGameRules rules{{price_nsc, limit_watch_ads_nsc}, {price_nmt, limit_watch_ads_nmt}, {}};
  for (const RewardData& row : rewards) rules.milestones.push_back({row.point_min, row.reward});
  return rules;
}

bool LevelData::IsSound() const {
  auto isColour = [](int type) { return type >= 1 && type <= kColours; };
  // The range of numStack is tested before the cast, which would turn a negative number into a
  // huge one. With 5 tubes at most 20 entries pass, and 18 are refused because they do not divide
  // by 4.
  return numStack >= kFewestTubes && numStack <= kMostTubes && !bubbleTypes.empty() &&
         bubbleTypes.size() % 4 == 0 && bubbleTypes.size() <= 4 * static_cast<size_t>(numStack) &&
         std::ranges::all_of(bubbleTypes, isColour);
}

void BallSortGameData::LoadLevelConfig() {
  // Kept after the first success. After a failure it is still empty, so the next call reads the
  // file again.
  if (levelConfig) return;
  auto config = MiniGameFiles::Read<LevelConfig>("BallSort/level_config_new.json");
  if (!config) return;
  if (std::string mistake = config->Mistake(); !mistake.empty())
    return Log::Error("ball sort's configuration: " + mistake);
  levelConfig = std::make_shared<LevelConfig>(std::move(*config));
}

std::shared_ptr<const LevelData> BallSortGameData::LoadStage(const LevelDifficulty& difficulty, int stage) {
  std::string folder = difficulty.source_dir;
  // "Easy" and stage 3 lead to BallSort/LevelData/easy/level_3.bytes. The letter is unsigned
  // because std::tolower must not be given a negative value.
  std::ranges::transform(folder, folder.begin(), [](unsigned char letter) { return std::tolower(letter); });
  std::string path = fmt::format("BallSort/LevelData/{}/level_{}.bytes", folder, stage);
  auto data = MiniGameFiles::Read<LevelData>(path);
  if (!data) return nullptr;
  if (data->IsSound()) return std::make_shared<LevelData>(std::move(*data));
  Log::Error(path + " is no stage that can be played");
  return nullptr;
}

}  // namespace Quenmara::MiniGame::BallSort::Data
