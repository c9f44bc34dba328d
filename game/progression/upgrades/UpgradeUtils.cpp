/*
 * Answers questions about a restaurant's upgrades by setting the config rows against the player's
 * saved levels. Nothing is kept between calls, so each answer reflects the saved data at that
 * moment. The config has one row per level, and ForEachItem brings these down to one visit per
 * item where items are counted. Deliveries matter in two ways: a level on its way may count as not
 * yet in hand, and a finished one is listed for claiming. Without a config the answers are false,
 * zero or empty.
 */
#include "game/progression/upgrades/UpgradeUtils.h"

#include <algorithm>
#include <set>

#include "engine/data/Random.h"
#include "engine/draw/Atlas.h"
#include "engine/time/DateTime.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/ResourceManager.h"
#include "game/progression/upgrades/UpgradeManager.h"

namespace {

UpgradeModel SavedOf(int restId, const UpgradeData& row) {
  return DataManager::Get().GetDataUpgrade(restId).GetModel(row.id);
}

// What the player has of an item. While the newest level is on its way, that is one less.
int LevelInHand(const UpgradeModel& saved, bool checkDelivery) {
  // Saved level 3 counts as 2 while its delivery runs. Level 1 is never lowered, so this does not
  // turn an owned item into level 0.
  return checkDelivery && saved.level > 1 && saved.IsCountDown() ? saved.level - 1 : saved.level;
}

// Calls a function with each item once, at its first row that passes the filter.
template <class Filter, class Visit>
void ForEachItem(const UpgradeConfig* config, Filter passes, Visit visit) {
  // Callers may use the config inside visit without a check, since visit is not called when it is
  // null.
  if (!config) return;
  std::set<int> seen;
  for (const UpgradeData& row : config->data)
    if (!seen.contains(row.id) && passes(row)) {
      // An id is marked only once a row passes, so an item whose first rows fail the filter can
      // still be visited at a later one.
      seen.insert(row.id);
      visit(row);
    }
}
bool IsVisible(const UpgradeData& row) { return !row.IsHidden(); }

// Adverts can bring the price of having a delivery at once down to nothing.
bool IsFreeByAdverts(const UpgradeData& row, const UpgradeModel& saved, const TableGlobal& settings) {
  // A price of 10 with 4 off per advert is free after 3 adverts, as 10 - 12 is below 0. A price of
  // 0 does not count as free, and the 64-bit product cannot overflow.
  auto isFree = [&](int price, int decrease) {
    return price >= 1 && price - int64_t{decrease} * saved.w_ad <= 0;
  };
  // One of the two prices reaching nothing is enough.
  return settings.enableWatchAdsDouble == 0 && row.timeDelivery >= 1 &&
         (isFree(row.gemDelivery, settings.upgradeGemCostDecrease) ||
          isFree(row.coinDelivery, settings.upgradeCoinCostDecrease));
}

}  // namespace

bool UpgradeUtils::IsUnlocked(int restId, const UpgradeData& row) {
  // An item with unlockAt 5 is open as soon as the restaurant's level is 4.
  return DataManager::Get().GetLevel(restId) >= row.unlockAt - 1;
}

bool UpgradeUtils::CanMakeUpgrade(int restId, bool checkEnoughCoinGem, int upgradeType) {
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(restId);
  if (!config) return false;
  // An item is tested again at each of its rows with the same outcome, which is harmless as the
  // search stops at the first success.
  return std::ranges::any_of(config->data, [&](const UpgradeData& row) {
    if (row.IsHidden() || !IsUnlocked(restId, row) || (upgradeType != -1 && row.tab != upgradeType))
      return false;
    int level = SavedOf(restId, row).level;
    // Nothing is left to buy once the saved level has reached the number of levels.
    if (config->CountLevels(row.id) <= level) return false;
    if (!checkEnoughCoinGem) return true;
    const UpgradeData* next = config->FindLevel(row.id, level + 1);
    // Both prices must be covered as they stand. Missing coins are not turned into gems here,
    // unlike in UpgradePurchase::GemPrice.
    return next && CurrencyManager::GetCoin(GamePlay::Whereabouts::currentRegion) >= next->costCoin &&
           CurrencyManager::GetGem() >= next->costGem;
  });
}

bool UpgradeUtils::IsFullUpgrade(int hotelId, bool checkDeliveryTime) {
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(hotelId);
  // Without this an empty config would count as full, since no item would object.
  if (!config || config->data.empty()) return false;
  bool isFull = true;
  ForEachItem(config, IsVisible, [&](const UpgradeData& row) {
    UpgradeModel saved = SavedOf(hotelId, row);
    // With the check on, a top level that is still on its way does not count.
    if ((checkDeliveryTime && saved.IsCountDown()) || saved.level < config->TopLevel(row.id)) isFull = false;
  });
  return isFull;
}

bool UpgradeUtils::IsUpgradedAnyItem(int hotelId) { return GetUpgradedCount(hotelId) > 0; }

void UpgradeUtils::GetSpentCoinGemOnUpgrade(int hotelId, int& totalGemSpent, int& totalCoinSpent) {
  // The sums are 64-bit and brought into the range of int only at the end, so many large prices
  // cannot overflow.
  int64_t gems = 0, coins = 0;
  if (const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(hotelId))
    for (const UpgradeData& row : config->data) {
      // Each row up to the saved level counts at its list price: saved level 3 adds rows 1, 2 and
      // 3.
      if (row.IsHidden() || SavedOf(hotelId, row).level < row.level) continue;
      gems += row.costGem;
      coins += row.costCoin;
    }
  totalGemSpent = ClampToInt(gems);
  totalCoinSpent = ClampToInt(coins);
}

void UpgradeUtils::GetTotalUpgradeCountByLevel(int hotelId, int upgradeLvl, int& upgradedCount,
                                               int& upgradeableLvl, bool checkTimeDeliver) {
  upgradedCount = upgradeableLvl = 0;
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(hotelId);
  // The first pass counts the items that have a row at or above the level, the second those that
  // the player has brought that far.
  ForEachItem(
      config, [&](const UpgradeData& row) { return IsVisible(row) && row.level >= upgradeLvl; },
      [&](const UpgradeData&) { ++upgradeableLvl; });
  ForEachItem(config, IsVisible, [&](const UpgradeData& row) {
    // The comparison adds 1 or 0.
    upgradedCount += LevelInHand(SavedOf(hotelId, row), checkTimeDeliver) >= upgradeLvl;
  });
}

int UpgradeUtils::GetUpgradeMaxCount(int hotelId, bool checkDeliveryTime) {
  int count = 0;
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(hotelId);
  ForEachItem(config, IsVisible, [&](const UpgradeData& row) {
    count += LevelInHand(SavedOf(hotelId, row), checkDeliveryTime) >= config->TopLevel(row.id);
  });
  return count;
}

int UpgradeUtils::GetUpgradedCount(int mapId) {
  int count = 0;
  // Only levels above the first count: saved level 4 adds 3, while 0 and 1 add nothing. A level
  // counts as soon as it is bought, delivered or not.
  ForEachItem(UpgradeManager::GetUpgradeDatas(mapId), IsVisible,
              [&](const UpgradeData& row) { count += std::max(SavedOf(mapId, row).level - 1, 0); });
  return count;
}

std::optional<std::vector<const UpgradeData*>> UpgradeUtils::GetListItemsNeedClaim(int mapId,
                                                                                   std::string& prefixMulti) {
  // Cleared first so that no prefix of another restaurant is left when the config is missing. That
  // case returns no list at all, as opposed to an empty one when nothing is due.
  prefixMulti.clear();
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(mapId);
  if (!config) return {};
  prefixMulti = config->prefix_multi;
  std::vector<const UpgradeData*> list;
  ForEachItem(
      config, [&](const UpgradeData& row) { return IsUnlocked(mapId, row); },
      [&](const UpgradeData& row) {
        UpgradeModel saved = SavedOf(mapId, row);
        const UpgradeData* bought = config->FindLevel(row.id, saved.level);
        // An empty time means that no delivery was started, and claim_dv 1 that it was already
        // collected. A saved level without a row is skipped too.
        if (saved.time_dv.empty() || saved.claim_dv == 1 || !bought) return;
        auto end = DateTime::Parse(saved.time_dv);
        // A time that cannot be parsed is not treated as due; such an item gets in only through
        // adverts.
        if ((end && *end <= DateTime::Now()) || IsFreeByAdverts(*bought, saved, TableGlobal::Get()))
          list.push_back(bought);
      });
  return list;
}

std::string UpgradeUtils::GetItemNameI18N(int hotelId, int itemId) {
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(hotelId);
  return I18nExtension::GetTextI18n("Upgrade/" + (config ? config->prefix_multi : "") + "upgr_" +
                                    std::to_string(hotelId) + "_" + std::to_string(itemId));
}
std::string UpgradeUtils::GetDeliveryTimeFormat(int seconds) {
  return GameUtils::GetTimeString("%hh:%mm:%ss", seconds);
}

const UpgradeData* UpgradeUtils::FindRecommendItem(int mapId) {
  const UpgradeData* best = nullptr;
  // Looks for the lowest recommend value among open levels not bought yet; 0 means no
  // recommendation. On a tie the earlier row stays, because the comparison is strict.
  if (const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(mapId))
    for (const UpgradeData& row : config->data)
      if (!row.IsHidden() && row.recommend != 0 && (!best || row.recommend < best->recommend) &&
          IsUnlocked(mapId, row) && row.level > SavedOf(mapId, row).level)
        best = &row;
  return best;
}

SpritePtr UpgradeUtils::GetRecommendItemImage(int mapId, const UpgradeData*& upgradeItemData) {
  // The row is handed out even when its picture cannot be found.
  upgradeItemData = FindRecommendItem(mapId);
  const auto& atlas = GamePlay::ResourceManager::Instance().upgradeGamePlay;
  return upgradeItemData && atlas ? atlas->Find(upgradeItemData->img) : nullptr;
}

const UpgradeData* UpgradeUtils::FindHighestRecommendItem(int mapId,
                                                          const std::vector<const UpgradeData*>& data) {
  // Sorts a copy, so the caller's order is kept; rows with equal recommend values stay in their
  // given order.
  std::vector<const UpgradeData*> sorted = data;
  std::ranges::stable_sort(sorted, {}, &UpgradeData::recommend);
  // Takes the lowest non-zero recommend value above the saved level. Unlike FindRecommendItem, it
  // does not ask whether the item is unlocked.
  for (const UpgradeData* row : sorted)
    if (!row->IsHidden() && row->recommend != 0 && row->level > SavedOf(mapId, *row).level) return row;
  // With nothing left to recommend, the first item whose delivery is still running is taken.
  for (const UpgradeData* row : sorted) {
    UpgradeModel saved = SavedOf(mapId, *row);
    if (!row->IsHidden() && saved.claim_dv != 1 && saved.IsCountDown()) return row;
  }
  return nullptr;
}

std::optional<std::pair<int, const UpgradeData*>> UpgradeUtils::GetItemCanUpgradeInAllUnlockedRest(
    int upgradeLevel) {
  // Restaurants are tried in table order and the first with a candidate ends the search, so chance
  // decides only between items of that one.
  for (const MapData& map : RestDataManager::GetListMapData()) {
    int restId = map.rest_id;
    if (!RestDataManager::CanPlayNow(restId)) continue;
    const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(restId);
    std::vector<const UpgradeData*> candidates;
    ForEachItem(
        config, [&](const UpgradeData& row) { return IsVisible(row) && IsUnlocked(restId, row); },
        [&](const UpgradeData& row) {
          // For upgradeLevel 3 only items saved at exactly level 2 qualify, not those further
          // behind.
          if (SavedOf(restId, row).level + 1 != upgradeLevel) return;
          if (const UpgradeData* next = config->FindLevel(row.id, upgradeLevel)) candidates.push_back(next);
        });
    // The random pick needs at least one candidate; otherwise the next restaurant is tried.
    if (!candidates.empty())
      return std::pair(restId, candidates[Random::Range(0, static_cast<int>(candidates.size()))]);
  }
  return {};
}
