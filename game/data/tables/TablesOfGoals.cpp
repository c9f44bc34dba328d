// The tables of what a player does from day to day.
#include "game/data/tables/ConfigTable.inc"
#include "game/data/tables/TableAchievement.h"
#include "game/data/tables/TableChapter.h"
#include "game/data/tables/TableChat.h"
#include "game/data/tables/TableDailyBonus.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/data/tables/TableSocial.h"
#include "game/data/tables/TableStarGift.h"
#include "game/data/tables/TableUser.h"

// Makes the code of ConfigTable for each table of daily play, goals and players. The table's full
// type must be known at its line, which is why its header is included above.
template class ConfigTable<TableAchievement>;
template class ConfigTable<TableChapter>;
template class ConfigTable<TableChat>;
template class ConfigTable<TableDailyBonus>;
template class ConfigTable<TableDailyGift>;
template class ConfigTable<TableDailyHappiness>;
template class ConfigTable<TableDailyQuest>;
template class ConfigTable<TableSocial>;
// This table and TableStarReward share TableStarGift.h.
template class ConfigTable<TableStarGift>;
template class ConfigTable<TableStarReward>;
template class ConfigTable<TableUserAvatar>;
// Covers only what comes from ConfigTable; getCountry is the table's own and is defined in
// TableQueries.cpp.
template class ConfigTable<TableCountry>;
template class ConfigTable<TableLanguage>;
