#include "game/data/DataHeartEvent.h"

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"

int DataWorldTour::Hearts() { return GetInt("heart", TableManager::Instance().tableGlobal->heartMax); }
void DataWorldTour::SetHearts(int value) {
  SetInt("heart", value);
  EventManager::Fire(HeartChangeEvent{});
}

int DataTulip::Hearts() { return GetInt("heart", TableManager::Instance().tableGlobal->heartMaxTulip); }
void DataTulip::SetHearts(int value) {
  SetInt("heart", value);
  EventManager::Fire(HeartChangeEvent{});
}
