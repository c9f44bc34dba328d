/*
 * Prices and carries out the purchase of an item's next level. Buy takes the gem price from
 * GemPrice, checks it against the saved level and the gems in hand, saves the new level with its
 * delivery time, and then charges both currencies. The event is fired last but for the upgrade
 * count, so listeners find the level saved and the price paid.
 */
#include "game/progression/upgrades/UpgradePurchase.h"

#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/device/TrackEventName.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/progression/upgrades/UpgradeConfig.h"

int UpgradePurchase::GemPrice(const UpgradeData& next) const {
  int missing = std::max(next.costCoin - CurrencyManager::GetCoin(regionId_), 0);
  if (missing == 0) return next.costGem;
  // Rounds the exchange up: 101 missing coins at a rate of 50 cost 3 gems, plus the level's own
  // gems. As missing is at least 1 here, subtracting 1 cannot go below 0.
  return exchangeRate_ > 0 ? (missing - 1) / exchangeRate_ + 1 + next.costGem : -1;
}

bool UpgradePurchase::Buy(const UpgradeData& next) const {
  DataUpgrade& upgrades = DataManager::Get().GetDataUpgrade(restId_);
  UpgradeModel saved = upgrades.GetModel(next.id);
  int gems = GemPrice(next);
  // Only the level right after the saved one is accepted, so a second call with the same row fails
  // instead of charging twice.
  if (saved.level + 1 != next.level || gems < 0 || CurrencyManager::GetGem() < gems) return false;

  // With 70 coins in hand for a price of 100, all 70 are taken and the other 30 are already in the
  // gem price. Both amounts are fixed before anything is charged.
  int coins = std::min(next.costCoin, CurrencyManager::GetCoin(regionId_));
  bool isConverted = coins < next.costCoin;
  saved.id = next.id;
  saved.level = next.level;
  saved.time_dv = DateTime::Now().AddSeconds(next.timeDelivery).ToString();
  saved.claim_dv = 0;
  // Adverts that were watched before are not lost on whoever pays with gems.
  if (!isConverted) saved.w_ad = 0;
  upgrades.SaveModel(saved);

  AnalyticData data{{"change_type", ToText(TRACK_EVENT_NAME::UPGRADE)},
                    {"location", GameAnalytics::GetTrackingLocation()},
                    {"detail", next.id},
                    {"hotel", GamePlay::Whereabouts::currentRes},
                    {"level_format", GameAnalytics::GetLevelFormat()},
                    {"is_convert", isConverted ? "1" : "0"}};
  CurrencyManager::CostGem(gems, data, "Other");
  CurrencyManager::CostCoin(regionId_, coins, data, "Upgrade");
  AchievementManager::AddSpendCoinUpgrade(next.costCoin);
  EventManager::Fire(UpgradeItemEvent{next.id, next.configName, restId_, next.level});
  DataManager::Get().CountUpgradeMade(restId_);
  return true;
}
