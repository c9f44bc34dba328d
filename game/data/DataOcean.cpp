/*
 * Saves the progress of the ocean event in one item: mission records, card and shell balances, the
 * state of the stages, and counts of purchases and exchanges. Mission scores go through AddScore,
 * which stores and then announces them. The rest is kept under short keys made of a prefix and a
 * number, and the static getters read the item that DataManager owns.
 */
#include "game/data/DataOcean.h"

#include "engine/canvas/Button.h"
#include "game/core/EventManager.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableOcean.h"

static std::string Key(const char* prefix, int id) { return prefix + std::to_string(id); }
// Stage index 0 is saved as "pis1", "css1" and so on. Shop and exchange items use Key directly,
// with their ids unchanged.
static std::string StageKey(const char* prefix, int stageIndex) { return Key(prefix, stageIndex + 1); }

// --- missions

void DataOcean::AddScore(int missionId, int score, bool force) {
  // Written before the event fires, so listeners read the new score.
  SetField(missionId, &MissionModel::sc, force ? score : Sum(GetRecord(missionId).sc, score));
  EventManager::Fire(EventOcean::MissionDataChangeEvent{missionId});
}
void DataOcean::SubtractScore(int missionId, int score, bool force) {
  // The result is worked out here and then set by force: 3 off a score of 10 calls AddScore with 7
  // and true, so the event still fires from one place.
  AddScore(missionId, force ? score : Difference(GetRecord(missionId).sc, score), true);
}
void DataOcean::ClearKeys() {
  ForgetObjectValues();
  if (!IsLoose()) DataUtils::DeleteKey(GetObjectKey());
}

// --- balances

int DataOcean::GetNumFishCard() { return DataManager::Get().ocean.FishCard(); }
int DataOcean::GetNumSeashell() { return DataManager::Get().ocean.Seashell(); }

void DataOcean::AddFishCard(int numFishCard, bool raiseEvent, AnalyticData data) {
  AddInt(FISH_CARD, numFishCard);
  // Tracked whether or not the event is wanted.
  GameAnalytics::TrackEvent("FISH_CARD_CHANGE", data);
  if (raiseEvent) EventManager::Fire(EventOcean::FishCardChangeEvent{});
}
void DataOcean::AddSeashell(int numSeashell, bool raiseEvent, AnalyticData data) {
  AddInt(SEASHELL, numSeashell);
  GameAnalytics::TrackEvent("SEASHELL_CHANGE", data);
  if (raiseEvent) EventManager::Fire(EventOcean::SeashellChangeEvent{});
}
void DataOcean::SubtractFishCard(int numFishCard) {
  Button::RestAfterTap();
  // Taking cards or shells away fires no event and tracks nothing, unlike adding them, so a caller
  // that shows the balance must refresh it.
  SetFishCard(Difference(FishCard(), numFishCard));
}
void DataOcean::SubtractSeashell(int numSeashell) { SetSeashell(Difference(Seashell(), numSeashell)); }

// --- the board

int DataOcean::GetPearlNum(int stageIndex) { return GetInt(StageKey(PEARL_IN_STAGE, stageIndex)); }
void DataOcean::SetPearlNum(int stageIndex, int numPearl) {
  // A stage with 4 pearls that is given 2 holds 6 afterwards.
  AddInt(StageKey(PEARL_IN_STAGE, stageIndex), numPearl);
}

int DataOcean::GetClaimStageStatusByIndex(int stageIndex) {
  return GetInt(StageKey(CLAIM_STAGE_STATUS, stageIndex));
}
void DataOcean::SetClaimStageStatusByIndex(int stageIndex) {
  SetInt(StageKey(CLAIM_STAGE_STATUS, stageIndex), 1);
}

std::string DataOcean::GetRandomTileListByIndex(int stageIndex) {
  return GetString(StageKey(RANDOM_TILE_LIST, stageIndex));
}
void DataOcean::SetRandomTileListByIndex(int stageIndex, const std::vector<int>& randList) {
  SetString(StageKey(RANDOM_TILE_LIST, stageIndex), ToJson(randList).Write());
}
std::string DataOcean::GetShownTileList(int stageIndex) {
  return GetString(StageKey(SHOWN_TILE, stageIndex));
}
void DataOcean::SetShownTileList(int stageIndex, int tileId) {
  SetString(StageKey(SHOWN_TILE, stageIndex), AppendNumber(GetShownTileList(stageIndex), tileId));
}

// --- the shop and the exchange

int DataOcean::GetBuyChance(int iapItemId) { return GetInt(Key(IAP_ITEM, iapItemId), 0); }
void DataOcean::SetBuyChance(int iapItemId) { AddInt(Key(IAP_ITEM, iapItemId), 1); }
int DataOcean::GetExchangeChance(int exchangeItemId) { return GetInt(Key(EXCHANGE_ITEM, exchangeItemId), 0); }
void DataOcean::SetExchangeChance(int exchangeItemId) { AddInt(Key(EXCHANGE_ITEM, exchangeItemId), 1); }

// --- for testers

void DataOcean::SetFullOcean() {
  // The numbers 1 to 25, each once.
  static constexpr const char* kAllTiles =
      "[20,7,16,10,5,25,18,11,2,13,9,21,17,22,3,19,14,8,23,6,1,15,24,12,4]";
  static constexpr int kPearls[] = {6, 12};
  for (int stage : {0, 1}) {
    SetString(StageKey(SHOWN_TILE, stage), kAllTiles);
    SetClaimStageStatusByIndex(stage);
    // Set directly, because SetPearlNum would add to the pearls already there.
    SetInt(StageKey(PEARL_IN_STAGE, stage), kPearls[stage]);
  }
  // The value counts from 0, unlike the keys, so 1 is the second stage.
  SetLastUnlockedStageIndex(1);
}

void DataOcean::SetFullExchange() {
  // Raises the count of exchanges made to the item's full allowance.
  for (const auto& item : TableOcean::Get().exchange) SetInt(Key(EXCHANGE_ITEM, item.id), item.chance);
}
