#pragma once

#include "game/core/device/AnalyticData.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyChangeType.h"
#include "game/data/DataItemBase.h"

// The mini-games: their currencies, boosters and best scores. The static operations change a balance with its
// event and its analytics, as CurrencyManager does for the others.
class DataMiniGame : public ObjectDictItem {
 public:
  using ObjectDictItem::ObjectDictItem;

  // Of the mini-game that is played, for the analytics.
  static inline std::string (*nameOfPlayed)() = [] { return std::string("none"); };

  SAVED_INT(Ruby, "ruby", 0)
  SAVED_INT(Stone, "stone", 0)
  int Ticket();  // a new player has them all
  void SetTicket(int value) { SetInt("ticket", value); }
  SAVED_INT(MiniGameReset, "reset", 3)
  SAVED_INT(MiniGameUndo, "undo", 3)
  SAVED_INT(MiniGameAddTube, "add_tube", 3)
  SAVED_INT(MiniGameHint, "hint", 3)
  SAVED_INT(BallSortFirstTimePlay, "bs_first_time", 0)
  SAVED_INT(BallSortBestScore, "bs_best_score", 0)

  static int GetNumRuby();
  static int GetNumStone();
  static int GetTicket();
  static void AddRuby(int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                      CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);
  static void AddStone(int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                       CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);
  static void AddTicket(int num, bool raiseEvent = true, AnalyticData analyticDatas = {},
                        CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);
  static void CostRuby(int num, AnalyticData analyticDatas = {});
  static void CostStone(int num, AnalyticData analyticDatas = {});
  static void CostTicket(int num, AnalyticData analyticDatas = {});

  // Kinds that are no mini-game boosters have 0 and stay so.
  static int GetMiniGameBoosterQuantity(BoostType type);
  static void AddMiniGameBooster(BoostType type, int num, bool raiseEvent = true,
                                 AnalyticData analyticDatas = {},
                                 CURRENCY_CHANGE_TYPE changeType = CURRENCY_CHANGE_TYPE::EARN);
  static void MinusBooster(BoostType type, int num = 1, AnalyticData analyticDatas = {},
                           bool fireEvent = true);

 protected:
  bool IsWon(std::string_view key) const override { return key != "ticket"; }
};
