#include "game/data/DataHeartEvent.h"

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/tables/TableGlobal.h"

int DataHeartEvent::Hearts() { return GetInt("heart", TableGlobal::Get().*most_); }
void DataHeartEvent::SetHearts(int value) {
  SetInt("heart", value);
  EventManager::Fire(HeartChangeEvent{});
}
