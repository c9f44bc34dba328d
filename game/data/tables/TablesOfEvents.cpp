// The tables of events and mini-games.
#include "game/data/tables/ConfigTable.inc"
#include "game/data/tables/TableChefRace.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/data/tables/TableOcean.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/data/tables/TableStageEvents.h"

// Makes the code of ConfigTable for each event and mini-game table, from the template bodies in
// ConfigTable.inc. Other sources can then use these tables with their headers alone. Each table
// may be instantiated this way only once in the whole program.
template class ConfigTable<TableChefRace>;
template class ConfigTable<TableCupcakeBakery>;
template class ConfigTable<TableGoldenTicket>;
template class ConfigTable<TableEndless>;
template class ConfigTable<TableReplayEvent>;
template class ConfigTable<TableMiniGame>;
template class ConfigTable<TableMiniGameBooster>;
template class ConfigTable<TableShopMiniGame>;
template class ConfigTable<TableOcean>;
template class ConfigTable<TablePhotoPuzzle>;
// TableStageEvents.h declares this table and TableWorldTour, so one include serves both lines.
template class ConfigTable<TableEventTulip>;
template class ConfigTable<TableWorldTour>;
