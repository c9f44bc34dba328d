// Compiles what makes and reads the tables, once for all.
#include "AllTables.h"  // written by the build
#include "game/data/tables/ConfigTable.inc"

#define TABLE(Type, name) template class ConfigTable<Type>;
#define EXTRA_TABLE TABLE
#include "game/data/tables/Tables.inc"

// These are read by whoever needs them.
TABLE(TableSecondChance, )
TABLE(TableSmallItem, )
TABLE(TableSpinWheel, )
TABLE(TableStarReward, )
