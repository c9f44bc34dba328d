#pragma once

enum class BoostType;
enum class RewardType;

// The booster or booster card that a reward gives, and None for all other rewards. Free periods and the
// boosters of the mini-games are others.
BoostType BoosterOf(RewardType type);
