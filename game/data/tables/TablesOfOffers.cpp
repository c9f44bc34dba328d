// The tables of the shop, offers and adverts.
#include "game/data/tables/ConfigTable.inc"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableBackPack.h"
#include "game/data/tables/TableFashion.h"
#include "game/data/tables/TableIAP.h"
#include "game/data/tables/TableOffers.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/data/tables/TableWheels.h"

// Makes the code of ConfigTable for each table of the shop, offers and adverts. A new table of
// this kind needs its header included and one line here, and the order of the lines doesn't
// matter. A second such line for the same table elsewhere would break the rule of one definition.
template class ConfigTable<TableBubbleAds>;
template class ConfigTable<TableWatchAds>;
template class ConfigTable<TableNoAds>;
template class ConfigTable<TableFreeGem>;
template class ConfigTable<TableHappiness>;
template class ConfigTable<TableBackPack>;
template class ConfigTable<TableFashion>;
template class ConfigTable<TableIAP>;
template class ConfigTable<TableIAPItem>;
template class ConfigTable<TableIAPSmall>;
template class ConfigTable<TableBundleItem>;
template class ConfigTable<TableStore>;
template class ConfigTable<TableBeginnerPack>;
template class ConfigTable<TableSpecialOffer>;
template class ConfigTable<TableStarterPackWelcome>;
template class ConfigTable<TableStarterPackSuper>;
template class ConfigTable<TableStarterPackMega>;
template class ConfigTable<TableStarterPackConfig>;
template class ConfigTable<TableStarterPackFailure>;
template class ConfigTable<TableVipPack>;
template class ConfigTable<TableEasterDay>;
template class ConfigTable<TableTulipPack>;
template class ConfigTable<TablePiggyBank>;
template class ConfigTable<TableLoyalty>;
// Tables.cpp lists this table by name with just a forward declaration, which is enough there; the
// full type is needed here, where its members are made.
template class ConfigTable<TableSpinWheel>;
