/*
 * Maps balances, boosters and restaurant progress to the keys of one saved item. Booster methods
 * look up their kind in the kBoosters table and use the keys of that row; a kind without a row
 * reads as 0 and writes to it are dropped. Restaurant values get their key from a prefix and the
 * map's id. The setters store a value as given, without checking its range, so limits are up to
 * the caller.
 */
#include "game/data/DataCurrency.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/BoostType.h"
#include "game/data/DataKeyConst.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"

void DataCurrency::SetGems(int value) {
  SetInt("pg", value);
  GameAnalytics::SetFireBaseProperty("GEM", std::to_string(value));
}

// Hearts grow back, adverts come by themselves, what was bought comes to each device, and the sync counts for
// itself.
bool DataCurrency::IsWon(std::string_view key) const {
  static constexpr std::string_view kByThemselves[] = {"heart", "ads_inter_c",   "ads_ao_c", "total_ads_rev",
                                                       "b_iap", "total_money_s", "push"};
  // The list names the exceptions: "pg" counts as won, "heart" and keys that begin with "won"
  // don't. A newly added key therefore counts as won unless it is listed above.
  return !key.starts_with("won") && !std::ranges::count(kByThemselves, key);
}

// The default is read from the table at each call, so until hearts are first saved, a change of
// heartMax changes the answer.
int DataCurrency::Hearts() { return GetInt("heart", TableGlobal::Get().heartMax); }
void DataCurrency::SetHearts(int value) {
  SetInt("heart", value);
  EventManager::Fire(HeartChangeEvent{});
}

// --- boosters

namespace {
struct BoosterKeys {
  BoostType type;
  const char* count;
  int atFirst;  // what a new player has
  // Stays null in rows that leave it out, which is how HasUnlimited knows the kinds without a free
  // period.
  const char* unlimitedEnd = nullptr;
};
// The keys are those in the saved games and must differ from each other. Changing a first amount
// also reaches players whose count of that booster was never saved.
constexpr BoosterKeys kBoosters[] = {
    {BoostType::NoBurnt, "nbt", 1, "nbt_unl"},
    {BoostType::Pudding, "pdg", 3},
    {BoostType::Cupcake, "cce", 3},
    {BoostType::InstantCook, "ick", 3, "ick_unl"},
    {BoostType::DoubleCoin, "dbc", 3, "dbc_unl"},
    {BoostType::InfiniteLives, "inf_live", 3},
    {BoostType::CardNoBurnt, "c_nbt", 0},
    {BoostType::CardInstantCook, "c_ick", 0},
    {BoostType::CardDoubleCoin, "c_dbc", 0},
    {BoostType::CardPudding, "c_pdg", 0},
    {BoostType::CardCupcake, "c_cce", 0},
    {BoostType::FreezeCombo, "fzc", 3, "fzc_unl"},
    {BoostType::InstantServe, "ise", 3, "ise_unl"},
    {BoostType::Groceries, "gcy", 3},
    {BoostType::CardInstantServe, "c_ise", 0},
    {BoostType::CardFreezeCombo, "c_fzc", 0},
    {BoostType::CardGroceries, "c_gcy", 0},
    {BoostType::NMT, "nmt", 3},
    {BoostType::NMC, "nmc", 3},
    {BoostType::NSC, "nsc", 3},
    {BoostType::CardNmt, "c_nmt", 0},
    {BoostType::CardNmc, "c_nmc", 0},
    {BoostType::CardNsc, "c_nsc", 0},
};

const BoosterKeys* Find(BoostType type) {
  for (const BoosterKeys& keys : kBoosters)
    if (keys.type == type) return &keys;
  return nullptr;
}
}  // namespace

int DataCurrency::Booster(BoostType type) {
  const BoosterKeys* keys = Find(type);
  return keys ? GetInt(keys->count, keys->atFirst) : 0;
}
void DataCurrency::SetBooster(BoostType type, int value) {
  if (const BoosterKeys* keys = Find(type)) SetInt(keys->count, value);
}

bool DataCurrency::HasUnlimited(BoostType type) {
  const BoosterKeys* keys = Find(type);
  return keys && keys->unlimitedEnd;
}
std::string DataCurrency::BoosterUnlimitedEnd(BoostType type) {
  // Find can't return null here, as HasUnlimited has already found the row and its key.
  return HasUnlimited(type) ? GetString(Find(type)->unlimitedEnd, "") : std::string();
}
void DataCurrency::SetBoosterUnlimitedEnd(BoostType type, const std::string& time) {
  if (HasUnlimited(type)) SetString(Find(type)->unlimitedEnd, time);
}

// --- restaurants

static std::string Key(const char* prefix, int id) { return prefix + std::to_string(id); }

// Just the value 1 means unlocked; other numbers count as locked.
bool DataCurrency::IsUnLock(int mapId) { return GetInt(Key(DataKeyConst::KEY_UNLOCK, mapId)) == 1; }
void DataCurrency::SetUnLock(int mapId, int unlock) { SetInt(Key(DataKeyConst::KEY_UNLOCK, mapId), unlock); }
int DataCurrency::GetLevelMap(int mapId) { return GetInt(Key(DataKeyConst::KEY_LEVEL, mapId)); }
void DataCurrency::SetLevelMap(int mapId, int level) { SetInt(Key(DataKeyConst::KEY_LEVEL, mapId), level); }
int DataCurrency::GetUpgradeCountMap(int mapId) { return GetInt(Key(DataKeyConst::KEY_UPGRADE, mapId)); }
