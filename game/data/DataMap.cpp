/*
 * Forwards a restaurant's level and lock to DataManager and counts its defeats here, by reason and
 * in all.
 */
#include "game/data/DataMap.h"

#include "game/data/DataManager.h"

DataMap::DataMap(int mapId)
    : DataItemBase("map" + std::to_string(mapId)),
      mapId(mapId),
      upgrade("map" + std::to_string(mapId) + "_upgr") {}

int DataMap::Level() { return DataManager::Get().GetLevel(mapId); }
void DataMap::SetLevel(int level) { DataManager::Get().SetLevel(mapId, level); }
int DataMap::UnLock() { return DataManager::Get().IsUnLock(mapId) ? 1 : 0; }
void DataMap::SetUnLock(int unlock) { DataManager::Get().SetUnLock(mapId, unlock); }

static std::string LostBy(int idType) { return "lst" + std::to_string(idType); }

int DataMap::GetLoseTimeByIdType(int idType) { return GetInt(LostBy(idType), 0); }
void DataMap::AddLoseTimeByType(GamePlay::GamePreviousState loseBy) {
  AddInt(LostBy(static_cast<int>(loseBy)), 1);
  // The same key as LoseTimeTotal, so both counters rise together.
  AddInt("ltt", 1);
}
void DataMap::ResetLoseTimeByIdType(int idType) {
  // Spares a write where nothing was counted.
  if (GetLoseTimeByIdType(idType) > 0) SetInt(LostBy(idType), 0);
}
void DataMap::ResetAllLoseTime() {
  // Covers reasons 0 to 14; one numbered higher needs a higher bound.
  for (int idType = 0; idType < 15; ++idType) ResetLoseTimeByIdType(idType);
  SetLoseTimeTotal(0);
}
