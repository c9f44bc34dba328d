/*
 * Tells which booster, if any, belongs to a kind of reward. One constant table holds the pairs,
 * and Of searches it by reward. BoosterOf builds on Of and narrows the answer to boosters and
 * cards.
 */
#include "game/data/RewardBooster.h"

#include "game/data/BoostType.h"
#include "game/data/RewardType.h"

// A reward without a row here counts as having nothing to do with boosters. The rewards for
// unlimited time share their BoostType with the plain boosters, so a boost alone does not lead
// back to one reward; the kind tells them apart.
static constexpr RewardBooster kBoosts[] = {
    {RewardType::NoBurnt, RewardBooster::Booster, BoostType::NoBurnt},
    {RewardType::Pudding, RewardBooster::Booster, BoostType::Pudding},
    {RewardType::Cupcake, RewardBooster::Booster, BoostType::Cupcake},
    {RewardType::InstantCook, RewardBooster::Booster, BoostType::InstantCook},
    {RewardType::DoubleCoin, RewardBooster::Booster, BoostType::DoubleCoin},
    {RewardType::NMC, RewardBooster::Booster, BoostType::NMC},
    {RewardType::NMT, RewardBooster::Booster, BoostType::NMT},
    {RewardType::NSC, RewardBooster::Booster, BoostType::NSC},
    {RewardType::FreezeCombo, RewardBooster::Booster, BoostType::FreezeCombo},
    {RewardType::InstantServe, RewardBooster::Booster, BoostType::InstantServe},
    {RewardType::Groceries, RewardBooster::Booster, BoostType::Groceries},

    {RewardType::CardInstantCook, RewardBooster::Card, BoostType::CardInstantCook},
    {RewardType::CardDoubleCoin, RewardBooster::Card, BoostType::CardDoubleCoin},
    {RewardType::CardNoBurnt, RewardBooster::Card, BoostType::CardNoBurnt},
    {RewardType::CardPudding, RewardBooster::Card, BoostType::CardPudding},
    {RewardType::CardCupcake, RewardBooster::Card, BoostType::CardCupcake},
    {RewardType::CardInstantServe, RewardBooster::Card, BoostType::CardInstantServe},
    {RewardType::CardFreezeCombo, RewardBooster::Card, BoostType::CardFreezeCombo},
    {RewardType::CardGroceries, RewardBooster::Card, BoostType::CardGroceries},
    {RewardType::CardNmc, RewardBooster::Card, BoostType::CardNmc},
    {RewardType::CardNmt, RewardBooster::Card, BoostType::CardNmt},
    {RewardType::CardNsc, RewardBooster::Card, BoostType::CardNsc},

    {RewardType::NoBurntUnlimit, RewardBooster::Unlimited, BoostType::NoBurnt},
    {RewardType::InstantCookUnlimit, RewardBooster::Unlimited, BoostType::InstantCook},
    {RewardType::DoubleCoinUnlimit, RewardBooster::Unlimited, BoostType::DoubleCoin},
    {RewardType::FreezeComboUnlimit, RewardBooster::Unlimited, BoostType::FreezeCombo},
    {RewardType::InstantServeUnlimit, RewardBooster::Unlimited, BoostType::InstantServe},

    {RewardType::MINI_GAME_RESET, RewardBooster::MiniGame, BoostType::MiniGameReset},
    {RewardType::MINI_GAME_UNDO, RewardBooster::MiniGame, BoostType::MiniGameUndo},
    {RewardType::MINI_GAME_ADD_TUBE, RewardBooster::MiniGame, BoostType::MiniGameAddTube},
    {RewardType::MINI_GAME_HINT, RewardBooster::MiniGame, BoostType::MiniGameHint},
};

// The reference is to static data, so it stays valid for the whole run and there is no null to
// check for.
const RewardBooster& RewardBooster::Of(RewardType type) {
  // Coin only fills the field. Callers should go by the kind, since the reward in this row need
  // not be the one they asked for.
  static constexpr RewardBooster kNone{RewardType::Coin, Other, BoostType::None};
  // The first match wins, so a second row for the same reward would never be reached.
  for (const RewardBooster& row : kBoosts)
    if (row.reward == type) return row;
  return kNone;
}

// Rows for unlimited time and mini-games do carry a boost, but it is held back here: CardPudding
// gives CardPudding, while NoBurntUnlimit gives None although its row says NoBurnt.
BoostType BoosterOf(RewardType type) {
  const RewardBooster& row = RewardBooster::Of(type);
  return row.kind == RewardBooster::Booster || row.kind == RewardBooster::Card ? row.boost : BoostType::None;
}
