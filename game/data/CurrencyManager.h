#pragma once

#include <string_view>

#include "engine/object/Listeners.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyChangeType.h"

enum class RewardType;

// The one way by which the player earns and spends: it changes the balance, tells the goals that count the
// change, fires the balance's event and reports to the analytics. A cost is taken unasked: who offers
// something for sale looks at the balance first. Amounts are 0 or more. `trackingItemType` is
// handed on by all callers and read by nobody.
class CurrencyManager {
 public:
  static inline Listeners<int> onGemsEarned, onGemsSpent;
  static inline Listeners<BoostType, int> onBoosterUsed;  // but no card

  // Coins belong to a region.
  static int GetCoin(int regionId);
  static void AddCoin(int regionId, int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                      std::string_view trackingItemType = "Other");
  static void CostCoin(int regionId, int num, AnalyticData analyticDatas = {},
                       std::string_view trackingItemType = "Other");
  static void SetCoin(int regionId, int num, bool raiseEvent = true, AnalyticData analyticDatas = {});

  static int GetGem();
  static void AddGem(int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                     std::string_view trackingItemType = "Other");
  static void CostGem(int num, AnalyticData analyticDatas = {}, std::string_view trackingItemType = "Other");
  static void SetGem(int num, bool raiseEvent = true, AnalyticData analyticDatas = {});

  // Boosters and booster cards.
  static int GetBoosterQuantity(BoostType type);
  static void AddBooster(BoostType type, int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                         CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN,
                         std::string_view trackingItemType = "Other");
  static void MinusBooster(BoostType type, int num = 1, AnalyticData analyticDatas = {},
                           bool fireEvent = true, std::string_view trackingItemType = "Other");
  static void SetBooster(BoostType type, int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                         CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);

  // Free periods of the five boosters that are chosen before a level, in seconds. 0 or less: none is running.
  static int GetBoosterUnlimit(BoostType type);
  static void AddBoostUnlimit(BoostType type, int num, bool raiseEvent = true,
                              AnalyticData analyticDatas = {},
                              CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);
  static void SetBoostUnlimit(BoostType type, int num, bool raiseEvent = true,
                              AnalyticData analyticDatas = {},
                              CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);

  static int GetClover();
  static void AddClover(int cloverAmount, bool raiseEvent = true, AnalyticData analyticData = {});
  static void SubtractClover(int cloverAmount = 1, bool raiseEvent = true, AnalyticData analyticData = {});
  static void SetClover(int cloverAmount, bool raiseEvent = true, AnalyticData analyticData = {});

  // GoldLoyaltyCard or SilverLoyaltyCard.
  static int GetLoyaltyCard(RewardType type);
  static void AddLoyaltyCard(RewardType type, int num, bool raiseEvent = true,
                             AnalyticData analyticDatas = {},
                             CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN,
                             std::string_view trackingItemType = "Other");
  static void MinusLoyaltyCard(RewardType type, int num = 1, AnalyticData analyticDatas = {},
                               bool fireEvent = true, std::string_view trackingItemType = "Other");

  static int GetFashionCard();
  static void AddFashionCard(int num, AnalyticData analyticDatas = {});
  static void MinusFashionCard(int num, AnalyticData analyticDatas = {});
  static void SetFashionCard(int num, AnalyticData analyticDatas = {});

  static int GetCardDeco();
  static void AddCardDeco(int numCard, AnalyticData analyticDatas = {});
  static void SubCardDeco(int numCard = 1, AnalyticData analyticDatas = {});
  static void SetCardDeco(int numCard, AnalyticData analyticDatas = {});

  // What the player has of a kind of reward; 0 for kinds that have no balance. Coins are those of a region,
  // by default of the newest.
  static int GetGameRewardQuantity(RewardType type, int regionId = -1);
  // The first unlocked restaurant whose region has that many coins, -1 if there is none.
  static int GetEnoughCoinHotelId(int num);
  // Has every shown balance read anew.
  static void RaiseCurrencyEvent();
};
