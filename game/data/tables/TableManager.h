#pragma once

#include <memory>

#include "engine/object/Singleton.h"

class TableAds;
struct TableAchievement;
struct TableAudio;
struct TableBackPack;
struct TableBeginnerPack;
struct TableBooster;
struct TableBubbleAds;
struct TableBundleDecorate;
struct TableBundleGamePlay;
struct TableBundleItem;
struct TableBundleUI;
struct TableChapter;
struct TableChat;
struct TableChefRace;
struct TableCountry;
struct TableCupcakeBakery;
struct TableDailyBonus;
struct TableDailyGift;
struct TableDailyHappiness;
struct TableDailyQuest;
struct TableEasterDay;
struct TableEndless;
struct TableEventTracking;
struct TableEventTulip;
struct TableFashion;
struct TableFreeGem;
struct TableGamePlayData;
struct TableGlobal;
struct TableGoldenTicket;
struct TableHappiness;
struct TableIAP;
struct TableIAPItem;
struct TableIAPSmall;
struct TableLanguage;
struct TableLoyalty;
struct TableMap;
struct TableMiniGame;
struct TableMiniGameBooster;
struct TableNoAds;
struct TableOcean;
struct TablePhotoPuzzle;
struct TablePiggyBank;
struct TableRecommendBoost;
struct TableReplay;
struct TableReplayEvent;
struct TableShopMiniGame;
struct TableSocial;
struct TableSpecialOffer;
struct TableStarGift;
struct TableStarterPackConfig;
struct TableStarterPackFailure;
struct TableStarterPackMega;
struct TableStarterPackSuper;
struct TableStarterPackWelcome;
struct TableStore;
struct TableTulipPack;
struct TableTutorialMap;
struct TableUpdateVersion;
struct TableUserAvatar;
struct TableVipPack;
struct TableWatchAds;
struct TableWorldTour;

// Holds every config table. Before Init they stand at their defaults; none is ever absent. Include the header
// of the table that you read.
class TableManager : public SingletonPersistent<TableManager> {
 public:
  bool IS_INIT = false;

  std::shared_ptr<TableAds> tableAds;

  std::shared_ptr<TableBundleUI> tableBundleUi;
  std::shared_ptr<TableBundleItem> tableBundleItem;
  std::shared_ptr<TableIAPItem> tableIAPItem;
  std::shared_ptr<TableIAP> tableIAP;
  std::shared_ptr<TableAudio> tableAudio;
  std::shared_ptr<TableBooster> tableBooster;
  std::shared_ptr<TableGlobal> tableGlobal;
  std::shared_ptr<TableMap> tableMap;
  std::shared_ptr<TableIAPSmall> tableIAPSmall;
  std::shared_ptr<TableReplay> tableReplay;
  std::shared_ptr<TableBundleGamePlay> tableBundleGamePlay;
  std::shared_ptr<TableDailyBonus> tableDailyBonus;
  std::shared_ptr<TableAchievement> tableAchievement;
  std::shared_ptr<TableTutorialMap> tableTutorialMap;
  std::shared_ptr<TableStarterPackWelcome> tableStarterPackWelcome;
  std::shared_ptr<TableStarterPackSuper> tableStarterPackSuper;
  std::shared_ptr<TableStarterPackMega> tableStarterPackMega;
  std::shared_ptr<TableStarterPackConfig> tableStarterPackConfig;
  std::shared_ptr<TableLanguage> tableLanguage;
  std::shared_ptr<TableEventTracking> tableEventTracking;
  std::shared_ptr<TableWatchAds> tableWatchAds;
  std::shared_ptr<TableStarGift> tableStarGift;
  std::shared_ptr<TableUserAvatar> tableUserAvatar;
  std::shared_ptr<TableDailyQuest> tableDailyQuest;
  std::shared_ptr<TablePiggyBank> tablePiggyBank;
  std::shared_ptr<TableUpdateVersion> tableUpdate;
  std::shared_ptr<TableBeginnerPack> tableBeginnerPack;
  std::shared_ptr<TableChat> tableChat;
  std::shared_ptr<TableEndless> tableEndless;
  std::shared_ptr<TableBubbleAds> tableBubbleAds;
  std::shared_ptr<TableHappiness> tableHappiness;
  std::shared_ptr<TableGamePlayData> tableGameplayData;
  std::shared_ptr<TableRecommendBoost> tableRecommendBoost;
  std::shared_ptr<TableCupcakeBakery> tableCupcakeBakery;
  std::shared_ptr<TableNoAds> tableNoAds;
  std::shared_ptr<TableStarterPackFailure> tableFailurePack;
  std::shared_ptr<TableBackPack> tableBackPack;
  std::shared_ptr<TableSpecialOffer> tableSpecialOffer;
  std::shared_ptr<TableOcean> tableOcean;
  std::shared_ptr<TablePhotoPuzzle> tablePhotoPuzzle;
  std::shared_ptr<TableReplayEvent> tableReplayEvent;
  std::shared_ptr<TableGoldenTicket> tableGoldenTicket;
  std::shared_ptr<TableFreeGem> tableFreeGem;
  std::shared_ptr<TableDailyHappiness> tableDailyHappiness;
  std::shared_ptr<TableLoyalty> tableLoyalty;
  std::shared_ptr<TableChefRace> tableChefRace;
  std::shared_ptr<TableSocial> tableSocial;

  std::shared_ptr<TableDailyGift> tableDailyGift;
  std::shared_ptr<TableStore> tableStore;
  std::shared_ptr<TableEasterDay> tableEasterDay;
  std::shared_ptr<TableVipPack> tableVipPack;
  std::shared_ptr<TableBundleDecorate> tableBundleDeco;
  std::shared_ptr<TableFashion> tableFashion;
  std::shared_ptr<TableCountry> tableCountry;
  std::shared_ptr<TableWorldTour> tableWorldTour;
  std::shared_ptr<TableEventTulip> tableEventTulip;
  std::shared_ptr<TableTulipPack> tableTulipPack;
  std::shared_ptr<TableMiniGame> tableMiniGame;
  std::shared_ptr<TableMiniGameBooster> tableMiniGameBooster;
  std::shared_ptr<TableShopMiniGame> tableShopMiniGame;
  std::shared_ptr<TableChapter> tableChapter;

  TableManager();

  // Loads all tables: the downloaded copies if they are newer than the built-in ones and whole. False when
  // the built-in ones cannot be read either; the game cannot go on then, and the log names the file.
  bool Init();

  void LoadConfig();
  void LoadLocalConfig();
};
