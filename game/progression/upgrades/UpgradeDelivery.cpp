/*
 * Reads and changes the saved record of one item's delivery: its end time, the adverts watched for
 * it and whether it was claimed. The object holds no copy of that record; methods load it through
 * Saved, and those that change it write it back whole with SaveModel. Finish, WatchAdSuccess and
 * StartOver move the end time, Claim closes the delivery, and FollowClock goes over a restaurant's
 * rows to shorten waits that have become too long.
 */
#include "game/progression/upgrades/UpgradeDelivery.h"

#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/core/device/TrackEventName.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/upgrades/UpgradeManager.h"

UpgradeModel UpgradeDelivery::Saved() const {
  return DataManager::Get().GetDataUpgrade(restId_).GetModel(level_.id);
}

bool UpgradeDelivery::IsOnItsWay() const { return Saved().IsCountDown(); }

// Zero once the end has passed, and also when the saved time cannot be parsed.
int UpgradeDelivery::SecondsLeft() const {
  auto end = DateTime::Parse(Saved().time_dv);
  return end ? std::max(end->SecondsSince(DateTime::Now()), 0) : 0;
}

int UpgradeDelivery::CalculateGemDeliveryCost(int totalSecs) {
  const auto& prices = TableGlobal::Get().upgradeDeliveryPrices;
  if (prices.empty()) return 100;
  // Longer waits than the table covers cost as much as its last row, so the rows must be in
  // ascending order of time.
  if (totalSecs > prices.back().max_time) return prices.back().price;
  for (const UpgradeDeliveryPrice& row : prices)
    if (row.min_time <= totalSecs && totalSecs <= row.max_time) return row.price;
  // Reached when the time falls into a gap between rows or below the first one.
  return 1;
}

UpgradeDelivery::Price UpgradeDelivery::FinishPrice() const {
  const TableGlobal& settings = TableGlobal::Get();
  // In this mode the gem price follows the time left and no coins are asked. Otherwise the row's
  // own prices drop with the adverts watched: 10 gems, less 3 for each of 2 adverts, leave 4, and
  // the price stops at 0 after 4 adverts.
  if (settings.enableWatchAdsDouble == 1) {
    const auto& lessons = TutorialMapManager::Instance();
    bool isFree = lessons.IsShowingTut("mtut_lv8") || lessons.IsShowingTut("delivery1");
    return {isFree ? 0 : CalculateGemDeliveryCost(SecondsLeft()), 0};
  }
  int adverts = Saved().w_ad;
  return {std::max(level_.gemDelivery - settings.upgradeGemCostDecrease * adverts, 0),
          std::max(level_.coinDelivery - settings.upgradeCoinCostDecrease * adverts, 0)};
}

bool UpgradeDelivery::Finish(int regionId) const {
  UpgradeModel saved = Saved();
  // Taken before the end time is overwritten below, because the price may depend on the seconds
  // left.
  Price price = FinishPrice();
  if (!saved.IsCountDown() || CurrencyManager::GetCoin(regionId) < price.coins ||
      CurrencyManager::GetGem() < price.gems)
    return false;
  saved.time_dv = DateTime().ToString();
  DataManager::Get().GetDataUpgrade(restId_).SaveModel(saved);
  AnalyticData data{{"change_type", ToText(TRACK_EVENT_NAME::UPGRADE_SPEED_UP)},
                    {"location", GameAnalytics::GetTrackingLocation()},
                    {"detail", level_.id},
                    {"hotel", GamePlay::Whereabouts::currentRes},
                    {"level_format", GameAnalytics::GetLevelFormat()}};
  CurrencyManager::CostCoin(regionId, price.coins, data, "Upgrade");
  CurrencyManager::CostGem(price.gems, data, "Other");
  return true;
}

void UpgradeDelivery::WatchAdSuccess() const {
  UpgradeModel saved = Saved();
  if (saved.claim_dv == 1) return;  // claimed while the advert ran
  ++saved.w_ad;
  if (auto end = DateTime::Parse(saved.time_dv)) {
    const TableGlobal& settings = TableGlobal::Get();
    int left = SecondsLeft();
    // With 601 seconds left, halving moves the end 300 seconds earlier and leaves 301. Near the
    // end, or in the other mode, a fixed number of seconds is taken off instead.
    bool isHalved = settings.enableWatchAdsDouble == 1 && left > settings.upgradeTimeEndWatchAdsDouble;
    saved.time_dv = end->AddSeconds(-(isHalved ? left / 2 : settings.upgradeTimeDecrease)).ToString();
  }
  DataManager::Get().GetDataUpgrade(restId_).SaveModel(saved);
}

void UpgradeDelivery::StartOver() const {
  UpgradeModel saved = Saved();
  saved.time_dv = DateTime::Now().AddSeconds(level_.timeDelivery).ToString();
  DataManager::Get().GetDataUpgrade(restId_).SaveModel(saved);
}

bool UpgradeDelivery::Claim() const {
  UpgradeModel saved = Saved();
  // The record holds one level per item, so marking it claimed for an older row would claim the
  // wrong level.
  if (saved.level != level_.level) return false;
  saved.claim_dv = 1;
  // Adverts count towards one delivery only; the next level starts without their discount.
  saved.w_ad = 0;
  DataManager::Get().GetDataUpgrade(restId_).SaveModel(saved);
  return true;
}

void UpgradeDelivery::FollowClock(int restId) {
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(restId);
  if (!config) return;
  DataUpgrade& upgrades = DataManager::Get().GetDataUpgrade(restId);
  for (const UpgradeData& row : config->data) {
    if (row.timeDelivery < 1) continue;
    UpgradeModel saved = upgrades.GetModel(row.id);
    // Only the row of the saved level can be under way; other levels of the item share its id and
    // would apply the wrong duration.
    if (saved.level != row.level || saved.claim_dv == 1 || !saved.IsCountDown()) continue;
    DateTime latest = DateTime::Now().AddSeconds(row.timeDelivery);
    // If a 600-second delivery has 4200 seconds left after the clock went back an hour, its end is
    // pulled in to 600 seconds from now. Shorter waits stay as they are.
    if (*DateTime::Parse(saved.time_dv) <= latest) continue;
    saved.time_dv = latest.ToString();
    upgrades.SaveModel(saved);
  }
}
