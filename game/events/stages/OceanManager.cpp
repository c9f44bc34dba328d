/*
 * Keeps the ocean event's table and copies its offers into the exchange list.
 */
#include "game/events/stages/OceanManager.h"

#include "game/events/stages/ExchangeManager.h"

void EventOcean::OceanManager::SetData(std::shared_ptr<const TableOcean> table) {
  TableConfigs = std::move(table);
  // Read through TableConfigs, because table has been moved from. It must not be null.
  ExchangeTab::ExchangeManager::exchangeItems = TableConfigs->exchange;
}
