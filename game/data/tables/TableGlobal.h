/*
 * Gathers the game's loose tuning values in one flat record, from unlock conditions and hearts to
 * prices, notifications and links. Each number has a default here, while many of the lists start
 * empty. The unlock conditions use the same UnlockData that outfits and daily quests use, and
 * rewards are GameRewardItem records as in the other tables. Fields are declared in groups, and
 * the FIELDS list at the end names them again.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// The drinks of a restaurant; -1 stands for all others.
struct DrinkEventData {
  int restId = 0;
  std::vector<std::string> drinkList;
  FIELDS(DrinkEventData, restId, drinkList)
};

// The gems that shorten a delivery with so many seconds to go.
struct UpgradeDeliveryPrice {
  int min_time = 0;
  int max_time = 0;
  int price = 0;
  FIELDS(UpgradeDeliveryPrice, min_time, max_time, price)
};

// The tuning values that no other table holds. Times are seconds unless their name says otherwise.
struct TableGlobal : ConfigTable<TableGlobal> {
  static constexpr const char* FILE_NAME = "table_global.json";

  // When each feature opens. A level that no restaurant has keeps a feature shut.
  UnlockData recommendJoinTeamUnlock{1, 1, 25};
  // The second number is the restaurant and the third the level, in the order in which the outfits
  // build their UnlockData. This one therefore asks for level 5 of restaurant 1.
  UnlockData unlockLevelGoal{1, 1, 5};
  UnlockData upgradeUnlock{1, 1, 5};
  UnlockData socialUnlock{1, 1, 1};
  // Level 0 names no level to complete; the unlock text of the outfits words the same value as a
  // restaurant that only has to be open.
  UnlockData secondChanceUnlock{1, 1, 0};
  UnlockData unlockEndless{1, 1, 20};
  UnlockData unlockReplay{1, 1, 31};
  UnlockData showProfile{1, 1, 16};
  UnlockData naviUnlock{1, 1, 1};
  // Shut by default, as is the chapter story below, because restaurant 1 has no such level.
  // Lowering the number is what opens the feature.
  UnlockData miniGameUnlock{1, 1, 999999};
  UnlockData chapterUnlock{1, 1, 999999};
  UnlockData worldTourUnlock{1, 1, 12};
  UnlockData tulipUnlock{1, 1, 31};
  UnlockData unlockAdsWin{1, 1, 5};
  UnlockData unlockAdsIAP{1, 1, 6};
  UnlockData unlockSpin{1, 1, 17};
  UnlockData unlockDailyBonus{1, 1, 14};
  UnlockData unlockFreeCoinTopBar{1, 1, 11};
  UnlockData unlockBubbleAdsMap{1, 1, 0};
  UnlockData watchAdsUnlock{1, 1, 6};
  UnlockData loginFaceBookUnlock{1, 1, 10};
  UnlockData starGiftUnlock{1, 1, 0};
  UnlockData fashionUnlock{1, 1, 13};
  UnlockData unlockDecorate{1, 1, 2};
  UnlockData chatUnlock{1, 1, 0};
  UnlockData backPackUnlock{1, 1, 0};
  UnlockData unlockGreatBtn{1, 1, 3};
  // Depends on the second restaurant, as do several features below, so level 4 here comes later in
  // the game than level 4 of restaurant 1.
  UnlockData cupcakeBakeryUnlock{1, 2, 4};
  UnlockData unlockEventHT{1, 1, 13};
  UnlockData unlockInterstitialWin{1, 1, 14};
  UnlockData unlockInterstitialLose{1, 2, 0};
  UnlockData unlockDailyQuest{1, 2, 6};
  UnlockData unlockAmazingOcean{1, 2, 10};
  UnlockData unlockDailyHappiness{1, 2, 21};
  UnlockData unlockChefRace{1, 2, 9};
  UnlockData unlockTeam{1, 1, 1};
  UnlockData unlockRate{1, 1, 11};

  // Hearts, hearts of events, tickets of mini-games.
  int heartInterval = 1800;
  int heartMax = 5;
  // One day in seconds.
  int heartUnlimitMax = 86400;
  int heartCost = 10;
  int heartBuyNum = 5;
  int heartRewardVideoNum = 2;
  // The hearts of events repeat the six settings above under their own names, so changing one set
  // leaves the other alone. By default they differ in two places: the interval is 40 minutes
  // instead of 30, and a rewarded video counts 1 instead of 2.
  int heartIntervalTulip = 2400;
  int heartMaxTulip = 5;
  int heartUnlimitMaxTulip = 86400;
  int heartCostTulip = 10;
  int heartBuyNumTulip = 5;
  int heartRewardVideoNumTulip = 1;
  // One hour by default, twice the interval of the ordinary hearts.
  int ticketMiniGameInterval = 3600;
  int ticketMiniGameMax = 3;
  int ticketMiniGameCost = 10;
  int ticketMiniGameBuyNum = 3;
  int ticketMiniGameRewardVideoNum = 1;
  int ticketMiniGameCostStone = 100;
  int convertRatioCoinToStoneMiniGame = 100;
  int ticketBuyGemMiniGame = 1;
  int ticketBuyAdsMiniGame = 1;
  int ticketBuyStoneMiniGame = 1;

  // Upgrades and their delivery.
  int upgradeTimeDecrease = 3600;
  int upgradeTimeEndWatchAdsDouble = 900;
  // Switches in this table are integers, 1 for on and 0 for off, rather than bools.
  int enableWatchAdsDouble = 1;
  int upgradeGemCostDecrease = 4;
  int upgradeCoinCostDecrease = 0;
  // Negative by default, unlike the other limits here, so code that compares a count with it has
  // to treat -1 separately.
  int upgradeWatchAdLimit = -1;
  int upgradeDecreaseBySecondsRate = 1;
  int countShowUpgrade = 3;
  // The same quarter of an hour is held twice for coins, as 15 minutes here and as 900 seconds in
  // deliverCoinCostTimeSecs, and twice more for gems. Nothing in the table ties the pairs
  // together, so change both units at once.
  int deliverCoinCostTimeMins = 15;
  int deliverCoinCostRate = 1;
  int deliverCoinCostTimeSecs = 900;
  int deliverGemCostTimeSecs = 900;
  int deliverGemCostTimeMins = 15;
  int deliverGemCostRate = 1;
  // Empty by default, so there is no price for any remaining time until the table supplies the
  // bands.
  std::vector<UpgradeDeliveryPrice> upgradeDeliveryPrices;

  // Playing a level.
  float timeCombo = 2;
  float timeComboFreeze = 4;
  int maxCombo = 5;
  // This delay and the one for the bubble share a default of 0.6 seconds but are separate
  // settings; a new value for one does not move the other.
  float timeDelayAutoServeFood = 0.6f;
  float timeDelayAutoServeFoodBubbleShow = 0.6f;
  int pauseTimePudding = 10;
  // A whole percentage, not a fraction: 10 means a tenth, so 200 coins would give 20.
  int percentCoinAddGameLose = 10;
  int countLoseShowHandRecommend = 2;
  float timeShowBtnContinueWin = 1.5f;
  std::vector<DrinkEventData> listDrinkByRest;

  // Offers to go on with a level: more time (NMT), more customers (NMC), a second chance (NSC).
  int priceNMT = 67;
  int priceNMC = 67;
  int priceNSC = 67;
  int priceNMSpecial = 120;
  // The paid offer adds 30 seconds and the advert 10, and for customers it is 3 and 1. The Special
  // fields below hold the same four amounts again, so a change to the ordinary offers does not
  // reach the special ones.
  int timeAddNMT = 30;
  int timeAddNMTAds = 10;
  int cusAddNMC = 3;
  int cusAddNMCAds = 1;
  int timeSpecialNeedMorePack = 15;
  int timeAddNMTSpecial = 30;
  int timeAddNMTAdsSpecial = 10;
  int cusAddNMCSpecial = 3;
  int cusAddNMCAdsSpecial = 1;
  int timeWatchAdsNeedMoreSpecial = 2;
  int timeLimitWatchAdsNeedMore = 120;

  // Notifications.
  std::vector<int> comeBackPushInteval = {21600, 21600, 43200, 86400, 86400};
  // Five terms stand beside five gaps of 6, 6, 12, 24 and 24 hours in comeBackPushInteval. Keep
  // the two lists equally long, so that each gap has a message to go with it.
  std::vector<std::string> comeBackPushMsg = {"Notification/comeback1", "Notification/comeback2",
                                              "Notification/comeback3", "Notification/comeback4",
                                              "Notification/comeback5"};
  int comeBackNotifyCount = 20;
  int comeBackNotifyInterval = 21600;
  int dailyBonusNotifyDay = 7;
  // The three pushes have falling times by default: 24 hours, 10 hours and 2 hours.
  int piggyBankPush1 = 86400;
  int piggyBankPush2 = 36000;
  int piggyBankPush3 = 7200;
  int cupcakePushNotificationTime = 14400;
  std::string localPushTemplate = "_grand";

  // The map, its screens and progress.
  std::vector<std::string> popupIgnoreHideUI = {
      "Prefabs/UI/Loading/UILoading", "Prefabs/UI/Map/UILoadIndicator", "Prefabs/UI/Map/UIUpdateVersion"};
  float timeCheckTouchMap = 8;
  int start_download_next_hotel_level = 15;
  int starGiftAdd = 1;
  std::vector<GameRewardItem> randomRewardUnlockRest;
  int numRandomRewardUnlockRest = 3;
  int rewardHotelCoin = 250;
  // Four hours in seconds.
  int rewardHotelInterval = 14400;
  std::vector<GameRewardItem> rewardNewHotel;
  int gemReduceWatchAdsDeco = 2;
  int numTimeAdsMap = 2;
  int enableStopMoveNew = 1;
  int decorateCardToCoinRate = 10;
  int minTextName = 1;
  // Together with minTextName this bounds the length of a name at 1 to 15 by default; raising the
  // minimum above the maximum would leave no valid length.
  int maxTextName = 15;
  int buyFashionWinLevelShow = 2;
  // A float, unlike decorateCardToCoinRate, so the rate may be a fraction and a result may need
  // rounding before it is used as a number of cards.
  float exchange_gem_to_fashioncard = 5;
  // The default steps rise from 21 over 70 to 1000; keep a new list in rising order too.
  std::vector<int> countShowRate = {21, 70, 1000};
  // Built from a type and an amount: five gems.
  GameRewardItem rewardRate = GameRewardItem(RewardType::Gem, 5);
  std::string evtPopupABTest = "control_group";
  int enable_api_tracking = 0;

  // Adverts, loyalty and bonuses.
  int numCoinWatchAdsFree = 100;
  // Has no default values, so a reader must cope with an empty list before it picks an entry.
  std::vector<float> doubleCoinAdsValue;
  int numGemToAddSilverLoyalty = 100;
  int numCardLoyaltyAddByGem = 1;
  int enableDoubleAchievement = 0;
  int enableDoubleDailyBonus = 1;

  // Other players and the account. The addresses are the publisher's to fill in.
  std::vector<GameRewardItem> rewardLoginFb;
  std::vector<GameRewardItem> rewardChatSendHeart;
  std::vector<GameRewardItem> reward_accept_heart;
  int limitHelpTimeSendHeart = 5;
  // Plain counts like this one and the thresholds below carry no unit in their names.
  int minimumPlayedLevels = 20;
  int resetCachedTeamDataThreshHold = 5;
  int refreshMyTeamDataThreshHold = 3;
  std::string giftcodeFanpage = "JOINFEED";
  std::string linkRateAndroid;
  std::string linkRateIOS;
  std::string linkPolicy;
  std::string linkFanpageAndroid;
  std::string linkFanpageIOS;
  std::string linkFanpageWeb;

  // Names the members again, in the order of their declaration. A member that is renamed or
  // removed above must change here as well, and a new one has to be added in both places to be
  // part of the list.
  FIELDS(TableGlobal, recommendJoinTeamUnlock, unlockLevelGoal, upgradeUnlock, socialUnlock,
         secondChanceUnlock, unlockEndless, unlockReplay, showProfile, naviUnlock, miniGameUnlock,
         chapterUnlock, worldTourUnlock, tulipUnlock, unlockAdsWin, unlockAdsIAP, unlockSpin,
         unlockDailyBonus, unlockFreeCoinTopBar, unlockBubbleAdsMap, watchAdsUnlock, loginFaceBookUnlock,
         starGiftUnlock, fashionUnlock, unlockDecorate, chatUnlock, backPackUnlock, unlockGreatBtn,
         cupcakeBakeryUnlock, unlockEventHT, unlockInterstitialWin, unlockInterstitialLose, unlockDailyQuest,
         unlockAmazingOcean, unlockDailyHappiness, unlockChefRace, unlockTeam, unlockRate, heartInterval,
         heartMax, heartUnlimitMax, heartCost, heartBuyNum, heartRewardVideoNum, heartIntervalTulip,
         heartMaxTulip, heartUnlimitMaxTulip, heartCostTulip, heartBuyNumTulip, heartRewardVideoNumTulip,
         ticketMiniGameInterval, ticketMiniGameMax, ticketMiniGameCost, ticketMiniGameBuyNum,
         ticketMiniGameRewardVideoNum, ticketMiniGameCostStone, convertRatioCoinToStoneMiniGame,
         ticketBuyGemMiniGame, ticketBuyAdsMiniGame, ticketBuyStoneMiniGame, upgradeTimeDecrease,
         upgradeTimeEndWatchAdsDouble, enableWatchAdsDouble, upgradeGemCostDecrease, upgradeCoinCostDecrease,
         upgradeWatchAdLimit, upgradeDecreaseBySecondsRate, countShowUpgrade, deliverCoinCostTimeMins,
         deliverCoinCostRate, deliverCoinCostTimeSecs, deliverGemCostTimeSecs, deliverGemCostTimeMins,
         deliverGemCostRate, upgradeDeliveryPrices, timeCombo, timeComboFreeze, maxCombo,
         timeDelayAutoServeFood, timeDelayAutoServeFoodBubbleShow, pauseTimePudding, percentCoinAddGameLose,
         countLoseShowHandRecommend, timeShowBtnContinueWin, listDrinkByRest, priceNMT, priceNMC, priceNSC,
         priceNMSpecial, timeAddNMT, timeAddNMTAds, cusAddNMC, cusAddNMCAds, timeSpecialNeedMorePack,
         timeAddNMTSpecial, timeAddNMTAdsSpecial, cusAddNMCSpecial, cusAddNMCAdsSpecial,
         timeWatchAdsNeedMoreSpecial, timeLimitWatchAdsNeedMore, comeBackPushInteval, comeBackPushMsg,
         comeBackNotifyCount, comeBackNotifyInterval, dailyBonusNotifyDay, piggyBankPush1, piggyBankPush2,
         piggyBankPush3, cupcakePushNotificationTime, localPushTemplate, popupIgnoreHideUI, timeCheckTouchMap,
         start_download_next_hotel_level, starGiftAdd, randomRewardUnlockRest, numRandomRewardUnlockRest,
         rewardHotelCoin, rewardHotelInterval, rewardNewHotel, gemReduceWatchAdsDeco, numTimeAdsMap,
         enableStopMoveNew, decorateCardToCoinRate, minTextName, maxTextName, buyFashionWinLevelShow,
         exchange_gem_to_fashioncard, countShowRate, rewardRate, evtPopupABTest, enable_api_tracking,
         numCoinWatchAdsFree, doubleCoinAdsValue, numGemToAddSilverLoyalty, numCardLoyaltyAddByGem,
         enableDoubleAchievement, enableDoubleDailyBonus, rewardLoginFb, rewardChatSendHeart,
         reward_accept_heart, limitHelpTimeSendHeart, minimumPlayedLevels, resetCachedTeamDataThreshHold,
         refreshMyTeamDataThreshHold, giftcodeFanpage, linkRateAndroid, linkRateIOS, linkPolicy,
         linkFanpageAndroid, linkFanpageIOS, linkFanpageWeb)

  // Of the table in force.
  static const std::vector<std::string>& GetListDrinkByRest(int restId);
};
