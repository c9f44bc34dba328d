#pragma once

#include <optional>

#include "engine/object/Vec.h"
#include "game/core/device/AnalyticData.h"
#include "game/ui/rewards/UIRewardBoxData.h"

// How rewards are shown.
struct RewardLook {
  std::optional<Vec3> from = {};  // a gift flies from here to the middle before it opens
  Action<> onClaim = {};          // once the player has seen everything
  std::string headerText1 = {}, headerText2 = {};
  int restId = -2;                          // the region whose coins the top bar shows; see TopBarConfig
  bool showLoyaltyReward = false;           // loyalty cards are among them
  std::optional<TopBarConfig> topBar = {};  // in place of the box's own
};

// Hands out what was earned or bought.
//
//   Rewards::Claim(day.rewards, {{"change_type", "DAILY_BONUS"}}, [&] { saved.SetClaimedDay(day.id); },
//                  {.from = button->node().WorldPosition()});
class Rewards {
 public:
  // What was earned is the player's in the same frame as `mark` notes that it was taken: however the game
  // ends, it is neither lost nor paid twice. The box that follows only shows it.
  static void Claim(const std::vector<GameRewardItem>& rewards, const AnalyticData& analytic,
                    const Action<>& mark, RewardLook look = {});
  // Shows what the player has already got.
  static void Show(const std::vector<GameRewardItem>& rewards, RewardLook look = {});
  // The same for what comes in its own time: a lesson in a level would lie above the box.
  static void ShowOnMap(const std::vector<GameRewardItem>& rewards, RewardLook look = {});
  // What was granted silently has reached the top bar: every shown balance follows.
  static void TellBalances();
};
