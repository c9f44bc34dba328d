#pragma once

enum class BoostType;
enum class RewardType;

// What a kind of reward has to do with boosters: it gives some, or cards for them, or a free period, or those
// of the mini-games.
struct RewardBooster {
  enum Kind { Booster, Card, Unlimited, MiniGame, Other };
  RewardType reward;
  Kind kind;
  BoostType boost;

  static const RewardBooster& Of(RewardType type);
};

// The booster or booster card that a reward gives, and None for all other rewards.
BoostType BoosterOf(RewardType type);
