/*
 * Checks the ocean event's table and returns a sentence for each fault. MistakeIn looks at one
 * stage and gives its first fault or an empty string, so a stage adds at most one sentence; the
 * other parts report every bad row.
 */
#include "game/data/tables/TableOcean.h"

#include <fmt/format.h>

using EventOcean::GameTab::GameTabStageConfig;

// All stages share their tiles, which are found by their numbers; the pearls must add up to what is asked
// for.
static std::string MistakeIn(const GameTabStageConfig& stage, size_t tiles) {
  int pearls = 0, number = 0;
  for (const auto& tile : stage.tileReward) {
    // Numbers must run without a gap: tiles 1, 2, 4 fail at the third, where 3 is due.
    if (tile.tileId != ++number) return "its tiles are not numbered from 1";
    if (tile.reward.empty()) return fmt::format("tile {} hides nothing", number);
    // Only the first reward of a tile counts towards the pearls. The check above makes sure that
    // there is one.
    if (tile.reward[0].type == RewardType::PEARL) pearls += tile.reward[0].number;
  }
  if (stage.tileReward.size() != tiles || stage.numTile != static_cast<int>(tiles))
    return "all stages need the same number of tiles";
  if (pearls != stage.pearlRequired) return fmt::format("it hides {} pearls", pearls);
  return stage.seashellRequired < 1 ? "its tiles cost nothing" : "";
}

std::vector<std::string> TableOcean::Mistakes() const {
  std::vector<std::string> found;
  if (convertSeashellRatio < 1 || convertFishCardRatio < 1) found.emplace_back("a ratio is below 1");
  // The first stage sets the tile count for the others. Its index is valid, since the body runs
  // only when a stage exists.
  for (const auto& stage : gameStage)
    if (std::string what = MistakeIn(stage, gameStage[0].tileReward.size()); !what.empty())
      found.push_back(fmt::format("stage {}: {}", stage.stageId, what));
  // Goals and rewards are matched by position, so both lists need the same length.
  for (const auto& each : mission)
    if (each.goals.empty() || each.goals.size() != each.rewards.size())
      found.push_back(fmt::format("mission {}: each goal needs its rewards", each.id));
  for (const auto& offer : exchange)
    if (offer.exchangedItem.empty()) found.push_back(fmt::format("exchange {} gives nothing", offer.id));
  for (const auto& pack : shop)
    if (pack.sale < 0 || pack.sale > 99) found.push_back(fmt::format("pack {}: a sale is 0 to 99", pack.id));
  return found;
}
