/*
 * Grants, takes and overwrites the player's goods by passing each reward to the manager that keeps
 * its kind. RewardBooster::Of sorts out the boosters first, and a switch over the reward type
 * handles the rest. The Save functions add to a balance, while the SaveForce functions replace it.
 * Further down, the same kinds are checked for being unlocked, drawn at random and read from the
 * server's text.
 */
#include <algorithm>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/core/JsonUtils.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataOcean.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/RewardBooster.h"
#include "game/data/tables/TableGlobal.h"

namespace {

// What comes from outside may be of a kind that there is not, or take something away.
bool IsBogus(const GameRewardItem& reward) {
  // The last kind is named here, so a kind added after SilverLoyaltyCard is dropped until this
  // bound moves. An amount of zero passes.
  return reward.number < 0 || reward.type < RewardType::Coin || reward.type > RewardType::SilverLoyaltyCard;
}

}  // namespace

void GameUtils::SaveGameRewardItem(const GameRewardItem& reward, bool raiseEvent,
                                   const AnalyticData& analytic, const std::string& trackingItemType) {
  if (IsBogus(reward)) return;  // tables and packages are downloaded too
  constexpr auto kEarned = CURRENCY_CHANGE_TYPE::EARN;
  int number = reward.number;
  const RewardBooster& row = RewardBooster::Of(reward.type);
  // Each booster kind returns from here; only rows marked Other reach the second switch. A new
  // booster therefore needs its row in RewardBooster, not a case below.
  switch (row.kind) {
    case RewardBooster::Booster:
      return CurrencyManager::AddBooster(row.boost, number, raiseEvent, analytic, kEarned, trackingItemType);
    case RewardBooster::Card:
      // Cards are reported under Other, whatever tracking type the caller gave.
      return CurrencyManager::AddBooster(row.boost, number, raiseEvent, analytic, kEarned,
                                         GATrackingItemType::Other);
    case RewardBooster::Unlimited:
      return CurrencyManager::AddBoostUnlimit(row.boost, number, raiseEvent, analytic, kEarned);
    case RewardBooster::MiniGame:
      return DataMiniGame::AddMiniGameBooster(row.boost, number, raiseEvent, analytic, kEarned);
    case RewardBooster::Other:
      break;
  }
  switch (reward.type) {
    case RewardType::Coin:
      // CoinRegion is used instead of region_id because that field may be -1, which is no region
      // to credit.
      return CurrencyManager::AddCoin(reward.CoinRegion(), number, raiseEvent, analytic, trackingItemType);
    case RewardType::Gem:
      return CurrencyManager::AddGem(number, raiseEvent, analytic, trackingItemType);
    case RewardType::InfiniteLives:
      return HeartManager::AddUnlimit(number);
    case RewardType::HEART:
      return HeartManager::AddHeart(number);
    case RewardType::CARD_FASHION:
      return CurrencyManager::AddFashionCard(number, analytic);
    case RewardType::CARD_DECO:
      return CurrencyManager::AddCardDeco(number, analytic);
    case RewardType::HEART_WT:
      return kTourHearts.AddUnlimited(number);
    case RewardType::HEART_TULIP:
      return kTulipHearts.AddUnlimited(number);
    case RewardType::RUBY:
      return DataMiniGame::AddRuby(number, raiseEvent, analytic, kEarned);
    case RewardType::TICKET_MINI_GAME:
      return DataMiniGame::AddTicket(number, raiseEvent, analytic, kEarned);
    case RewardType::MINI_GAME_STONE:
      return DataMiniGame::AddStone(number, raiseEvent, analytic, kEarned);
    case RewardType::FISH_CARD:
      return DataManager::Get().ocean.AddFishCard(number, raiseEvent, analytic);
    case RewardType::SEASHELL:
      return DataManager::Get().ocean.AddSeashell(number, raiseEvent, analytic);
    case RewardType::GoldLoyaltyCard:
    case RewardType::SilverLoyaltyCard:
      return CurrencyManager::AddLoyaltyCard(reward.type, number, raiseEvent, analytic, kEarned,
                                             GATrackingItemType::Other);
    default:
      return;  // outfits and surprises are handed out by their own features
  }
}

void GameUtils::SaveListGameRewardItem(const std::vector<GameRewardItem>& list, bool raiseEvent,
                                       const AnalyticData& analytic, const std::string& trackingItemType) {
  // The check runs for each reward, so a bad one is skipped and the others are still granted.
  for (const GameRewardItem& reward : list)
    SaveGameRewardItem(reward, raiseEvent, analytic, trackingItemType);
}

void GameUtils::MinusGameRewardItem(const GameRewardItem& reward, bool raiseEvent,
                                    const AnalyticData& analytic, const std::string& trackingItemType) {
  // Only boosters, cards, coins and gems can be taken away; for other kinds the call does nothing.
  // Coins and gems take no raiseEvent, so that argument matters for boosters and cards alone.
  const RewardBooster& row = RewardBooster::Of(reward.type);
  if (row.kind == RewardBooster::Booster || row.kind == RewardBooster::Card)
    CurrencyManager::MinusBooster(row.boost, reward.number, analytic, raiseEvent, trackingItemType);
  else if (reward.type == RewardType::Coin)
    CurrencyManager::CostCoin(reward.CoinRegion(), reward.number, analytic, trackingItemType);
  else if (reward.type == RewardType::Gem)
    CurrencyManager::CostGem(reward.number, analytic, trackingItemType);
}

void GameUtils::SaveForceGameReward(const GameRewardItem& reward, bool raiseEvent,
                                    const AnalyticData& analytic) {
  // Zero is let through on purpose of the overwrite: it empties the balance. Kinds without a
  // setter below, cards of boosters among them, are left as they are.
  if (reward.number < 0) return;
  if (const RewardBooster& row = RewardBooster::Of(reward.type); row.kind == RewardBooster::Booster)
    return CurrencyManager::SetBooster(row.boost, reward.number, raiseEvent, analytic);
  switch (reward.type) {
    // The server names the region in this field.
    case RewardType::Coin:
      // Here rest_id 2 means the coins of region 2. CoinRegion must not be used, as it reads
      // region_id and would fall back to the newest region.
      return CurrencyManager::SetCoin(reward.rest_id, reward.number, raiseEvent, analytic);
    case RewardType::Gem:
      return CurrencyManager::SetGem(reward.number, true, analytic);
    case RewardType::InfiniteLives:
      return HeartManager::SetUnlimit(reward.number);
    case RewardType::CARD_FASHION:
      return CurrencyManager::SetFashionCard(reward.number, analytic);
    case RewardType::CARD_DECO:
      return CurrencyManager::SetCardDeco(reward.number, analytic);
    default:
      return;
  }
}

void GameUtils::SaveForceListGameRewardData(const std::vector<GameRewardItem>& list,
                                            const AnalyticData& analyticData) {
  // Each entry overwrites, so of two entries for the same balance the later one stands: gems 5 and
  // then gems 9 leave 9.
  for (const GameRewardItem& reward : list) SaveForceGameReward(reward, true, analyticData);
}

std::string GameUtils::GetRewardIcon(const GameRewardItem& reward) {
  // The shop shows loyalty cards by a tag of their own.
  bool isLoyalty = reward.type == RewardType::GoldLoyaltyCard || reward.type == RewardType::SilverLoyaltyCard;
  // Only the kind and region are passed on, so an outfit gets no picture of its own here;
  // GetIconName is the one that looks it up.
  return isLoyalty ? "" : GameRewardItem::GetIconName2(reward.type, reward.region_id);
}

bool GameUtils::IsUnLockRewardItem(RewardType type) {
  const TableGlobal& table = TableGlobal::Get();
  const RewardBooster& row = RewardBooster::Of(type);
  if (row.kind == RewardBooster::Booster) return BoostManager::IsUnLock(row.boost);
  // Cards need no progress, except that the cupcake card never counts as unlocked.
  // GetRandomBoostCardReward leaves it out of its list too.
  if (row.kind == RewardBooster::Card) return type != RewardType::CardCupcake;
  switch (type) {
    case RewardType::Coin:
    case RewardType::Gem:
    case RewardType::InfiniteLives:
    case RewardType::HEART:
    case RewardType::GoldLoyaltyCard:
    case RewardType::SilverLoyaltyCard:
      return true;
    case RewardType::CARD_FASHION:
      return IsFeatureUnlocked(table.fashionUnlock);
    case RewardType::CARD_DECO:
      return IsFeatureUnlocked(table.unlockDecorate);
    case RewardType::RUBY:
    case RewardType::MINI_GAME_STONE:
      return IsFeatureUnlocked(table.miniGameUnlock);
    case RewardType::FISH_CARD:
    case RewardType::SEASHELL:
      return IsFeatureUnlocked(table.unlockAmazingOcean);
    // Whatever is not named above counts as locked, including unlimited boosters, mini-game
    // boosters, tickets and outfits. A new kind stays locked until it gets a case.
    default:
      return false;
  }
}

bool GameUtils::IsUnlockAnyBoost() {
  // Only these five are asked; an unlocked booster outside this list does not make the answer
  // true.
  for (BoostType boost : {BoostType::InstantCook, BoostType::DoubleCoin, BoostType::NoBurnt,
                          BoostType::FreezeCombo, BoostType::InstantServe})
    if (BoostManager::IsUnLock(boost)) return true;
  return false;
}

static std::vector<RewardType> Draw(const std::vector<RewardType>& from, int count) {
  std::vector<RewardType> drawn;
  // Each draw is made from the whole list, so a kind can come up more than once. The upper bound
  // is the size, which Range must exclude for the index to be valid, and the list must not be
  // empty. A count of zero gives an empty result.
  for (int i = 0; i < count; ++i) drawn.push_back(from[Random::Range(0, static_cast<int>(from.size()))]);
  return drawn;
}

std::vector<RewardType> GameUtils::GetRandomBoostReward(int numReward) {
  // The draw does not ask what the player has unlocked; a caller that cares must check with
  // IsUnLockRewardItem.
  static const std::vector<RewardType> boostRewardList = {
      RewardType::Cupcake,     RewardType::Pudding,      RewardType::Groceries, RewardType::DoubleCoin,
      RewardType::InstantCook, RewardType::InstantServe, RewardType::NoBurnt,   RewardType::FreezeCombo,
      RewardType::NMC,         RewardType::NMT,          RewardType::NSC};
  return Draw(boostRewardList, numReward);
}

std::vector<RewardType> GameUtils::GetRandomBoostCardReward(int numReward) {
  static const std::vector<RewardType> boostCardList = {
      RewardType::CardInstantCook, RewardType::CardDoubleCoin,   RewardType::CardNoBurnt,
      RewardType::CardPudding,     RewardType::CardInstantServe, RewardType::CardFreezeCombo,
      RewardType::CardGroceries,   RewardType::CardNmc,          RewardType::CardNmt,
      RewardType::CardNsc};
  return Draw(boostCardList, numReward);
}

std::vector<GameRewardItem> GameUtils::GetRandomRewardUnlockRestaurant(
    const std::vector<GameRewardItem>& originalRewards) {
  const TableGlobal& table = TableGlobal::Get();
  // Both are copies: the original rewards stay in front of the drawn ones, and erasing from the
  // second leaves the shared table whole.
  std::vector<GameRewardItem> rewards = originalRewards, left = table.randomRewardUnlockRest;
  // Drawn rewards are not put back, so a table row is given at most once. If 5 are wanted and the
  // table has 3, all 3 are given and the loop ends.
  for (int i = 0; i < table.numRandomRewardUnlockRest && !left.empty(); ++i) {
    auto drawn = left.begin() + Random::Range(0, static_cast<int>(left.size()));
    // The copy must come before the erase, which invalidates the iterator.
    rewards.push_back(*drawn);
    left.erase(drawn);
  }
  return rewards;
}

std::vector<GameRewardItem> GameUtils::GetRewardFromServer(const std::string& textReward) {
  try {
    auto rewards = JsonUtils::DeserializeObject<std::vector<GameRewardItem>>(textReward);
    // One bad entry costs only itself, while a text that cannot be parsed costs the whole list and
    // yields an empty one. SaveGameRewardItem applies the same test again when granting.
    std::erase_if(rewards, IsBogus);
    return rewards;
  } catch (const std::exception& error) {
    Log::Error(std::string("a reward cannot be read: ") + error.what());
    return {};
  }
}
