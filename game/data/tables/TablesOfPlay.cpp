// The tables of levels, the map and the game as a whole.
#include "game/data/tables/ConfigTable.inc"
#include "game/data/tables/TableAudio.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableBundles.h"
#include "game/data/tables/TableEventTracking.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/data/tables/TableMap.h"
#include "game/data/tables/TableSecondChance.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/data/tables/TableUpdateVersion.h"

// Makes the code of ConfigTable for each table of levels, the map and the general settings.
// Queries that a table adds itself, such as GetData of TableGamePlayData, are not made here but
// defined in TableQueries.cpp.
template class ConfigTable<TableAudio>;
template class ConfigTable<TableBooster>;
template class ConfigTable<TableRecommendBoost>;
template class ConfigTable<TableBundleUI>;
template class ConfigTable<TableBundleGamePlay>;
template class ConfigTable<TableBundleDecorate>;
template class ConfigTable<TableEventTracking>;
template class ConfigTable<TableGlobal>;
template class ConfigTable<TableReplay>;
template class ConfigTable<TableGamePlayData>;
template class ConfigTable<TableMap>;
template class ConfigTable<TableSecondChance>;
template class ConfigTable<TableTutorialMap>;
// Names its members in FIELDS, while the two tables above hand out Content(); the same template
// serves both forms.
template class ConfigTable<TableUpdateVersion>;
