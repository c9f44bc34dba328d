/*
 * Turns a bot's score curve into points at a given minute and checks that the race table can be
 * played. Mistakes() asks MistakeIn() about each goal mode, which finds the goal through
 * FindGoal() and then examines the bots of that mode. ScoreAfter() relies on what those checks
 * establish: a time_max above 0 and a curve with at least one score.
 */
#include "game/data/tables/TableChefRace.h"

#include <fmt/format.h>

#include <algorithm>

using EventChefRace::BotConfig;
using EventChefRace::GoalConfig;
using EventChefRace::GoalMode;

// In single precision: with doubles a point of the curve comes a minute late now and then.
int BotConfig::ScoreAfter(int minutes) const {
  // With a time_max of 60, minute 30 gives point 10. Minute 60 gives 20, which the clamp below
  // turns into 19 for a curve of twenty scores, so a bot keeps its last score once its time is
  // over. Negative minutes give the first score.
  auto point = static_cast<int>(static_cast<float>(minutes) / static_cast<float>(time_max) * 20.f);
  return score[std::min(static_cast<size_t>(std::max(point, 0)), score.size() - 1)];
}

const GoalConfig* TableChefRace::FindGoal(GoalMode mode) const {
  auto found = std::ranges::find(goalConfig, mode, &GoalConfig::goalMode);
  return found == goalConfig.end() ? nullptr : &*found;
}

std::string TableChefRace::MistakeIn(GoalMode mode) const {
  int number = static_cast<int>(mode);
  const GoalConfig* goal = FindGoal(mode);
  if (!goal || goal->goal < 1) return fmt::format("goal mode {} has no goal above 0", number);
  if (!std::ranges::count(botConfig, mode, &BotConfig::goal_mode))
    return fmt::format("goal mode {} has no bots", number);
  // Only bots of this mode are looked at, and the first bad one ends the search. Equal neighbours
  // in a curve pass, since a racer may stand still.
  for (const BotConfig& bot : botConfig)
    if (bot.goal_mode == mode &&
        (bot.time_max < 1 || bot.score.empty() || !std::ranges::is_sorted(bot.score)))
      return fmt::format("bot {} needs a time and scores that never fall", bot.bot_id);
  return "";
}

// Yields at most one sentence per mode, because MistakeIn() stops at its first finding; a second
// mistake in the same mode shows up once the first is mended. The loop needs the modes to run from
// 0 without gaps and kGoalModes to match their number.
std::vector<std::string> TableChefRace::Mistakes() const {
  std::vector<std::string> found;
  for (int mode = 0; mode < EventChefRace::kGoalModes; ++mode)
    if (std::string mistake = MistakeIn(static_cast<GoalMode>(mode)); !mistake.empty())
      found.push_back(mistake);
  if (rewards.size() < 3) found.emplace_back("the first three places need a reward each");
  return found;
}
