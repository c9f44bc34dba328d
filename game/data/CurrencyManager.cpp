/*
 * Reads and changes the player's balances, which are kept in DataManager and not here. A change
 * follows one pattern: the public method works out the new balance, a static helper notes the old
 * one and stores the new one, then the screens are told through Tell and the analytics get a
 * BalanceReport. Storing comes before telling, because screens read the balance anew when they
 * hear the event. Free periods differ: they are saved as an end time, and what is left is worked
 * out against the clock at each call.
 */
#include "game/data/CurrencyManager.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/time/DateTime.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/BalanceReport.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/RewardBooster.h"
#include "game/data/RewardType.h"
#include "game/data/tables/TableMap.h"

static DataCurrency& Saved() { return DataManager::Get().currency; }

static const char* NameOf(CURRENCY_CHANGE_TYPE changeType, const char* earned, const char* purchased) {
  // Anything but EARN takes the second name, so CONVERT_CARD is reported as a purchase.
  return changeType == CURRENCY_CHANGE_TYPE::EARN ? earned : purchased;
}

// --- coins

int CurrencyManager::GetCoin(int regionId) { return DataManager::Get().GetCoin(regionId); }

static BalanceReport ChangeCoin(int regionId, int num, int newBalance) {
  // Must be read before the store, or the report would show the new balance as the old one.
  int before = CurrencyManager::GetCoin(regionId);
  DataManager::Get().SetCoin(regionId, newBalance);
  return {num, before, newBalance};
}
static void Send(const BalanceReport& report, const char* event, int regionId, const AnalyticData& data) {
  report.Send(event, data, {{"rest_id", std::to_string(regionId)}, BalanceReport::Step()});
}

void CurrencyManager::AddCoin(int regionId, int num, bool raiseEvent, AnalyticData analyticDatas,
                              std::string_view) {
  // The sum is worked out from the stored balance before ChangeCoin runs and overwrites it.
  BalanceReport report = ChangeCoin(regionId, num, Sum(GetCoin(regionId), num));
  Send(report, "CoinChange", regionId, analyticDatas);
  Tell(CoinChangeEvent{}, raiseEvent);
}
void CurrencyManager::CostCoin(int regionId, int num, AnalyticData analyticDatas, std::string_view) {
  Button::RestAfterTap();
  // The change is reported without a sign. Spending 30 of 100 gives change 30, before 100 and
  // after 70, under the same event name as an earning, so only before and after show the
  // direction.
  BalanceReport report = ChangeCoin(regionId, num, Difference(GetCoin(regionId), num));
  Tell(CoinChangeEvent{});
  Send(report, "CoinChange", regionId, analyticDatas);
}
void CurrencyManager::SetCoin(int regionId, int num, bool, AnalyticData analyticDatas) {
  // A set balance reports the new amount as its change: going from 100 to 40 gives change 40,
  // before 100 and after 40.
  BalanceReport report = ChangeCoin(regionId, num, num);
  Tell(CoinChangeEvent{});
  Send(report, "CoinForceSet", regionId, analyticDatas);
}

// --- gems

int CurrencyManager::GetGem() { return DataManager::Get().GetGem(); }

static BalanceReport ChangeGem(int num, int newBalance) {
  int before = CurrencyManager::GetGem();
  DataManager::Get().SetGem(newBalance);
  return {num, before, newBalance};
}

void CurrencyManager::AddGem(int num, bool raiseEvent, AnalyticData analyticDatas, std::string_view) {
  BalanceReport report = ChangeGem(num, Sum(GetGem(), num));
  // A running total of gems earned, kept beside the balance; CostGem keeps the one for gems spent.
  Saved().AddInt("pg_earn", num);
  // The new balance is already stored when this hook runs, so it can be read from there.
  onGemsEarned(num);
  Tell(GemChangeEvent{}, raiseEvent);
  report.Send("GemChange", analyticDatas, {BalanceReport::Step()});
}
void CurrencyManager::CostGem(int num, AnalyticData analyticDatas, std::string_view) {
  Button::RestAfterTap();
  BalanceReport report = ChangeGem(num, Difference(GetGem(), num));
  Saved().AddInt("pg_spent", num);
  Tell(GemChangeEvent{});
  onGemsSpent(num);
  report.Send("GemChange", analyticDatas, {BalanceReport::Step()});
  // Unlike GemChangeEvent this one carries the amount, for listeners that care how much was spent.
  // It comes last, after the balance, the total and the report are done.
  Tell(CostGemEvent{num});
}
void CurrencyManager::SetGem(int num, bool raiseEvent, AnalyticData analyticDatas) {
  BalanceReport report = ChangeGem(num, num);
  // A forced balance is booked as if the gap had been earned or spent, so the totals go along with
  // it: 50 to 80 adds 30 to "pg_earn", 80 to 50 adds 30 to "pg_spent". An equal balance adds 0.
  if (report.before < report.after)
    Saved().AddInt("pg_earn", Difference(report.after, report.before));
  else
    Saved().AddInt("pg_spent", Difference(report.before, report.after));
  Tell(GemChangeEvent{}, raiseEvent);
  report.Send("GemForceSet", analyticDatas, {BalanceReport::Step()});
}

// --- boosters

int CurrencyManager::GetBoosterQuantity(BoostType type) { return Saved().Booster(type); }

// Kinds that are not counted keep their 0; the change is told all the same.
static BalanceReport ChangeBooster(BoostType type, int num, int newBalance) {
  int before = Saved().Booster(type);
  Saved().SetBooster(type, newBalance);
  // Read back instead of taken from newBalance, so that the report tells what was really kept.
  // Adding 3 of a kind that is not counted gives change 3, before 0 and after 0.
  return {num, before, Saved().Booster(type)};
}
static void Send(const BalanceReport& report, const char* event, BoostType type, const AnalyticData& data) {
  report.Send(event, data, {BalanceReport::Step(), {"boost_type", ToString(type)}});
}

void CurrencyManager::AddBooster(BoostType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                 CURRENCY_CHANGE_TYPE changeType, std::string_view) {
  BalanceReport report = ChangeBooster(type, num, Sum(GetBoosterQuantity(type), num));
  Tell(BoostChangeEvent{}, raiseEvent);
  Send(report, NameOf(changeType, "BoostEarn", "BoostPurchase"), type, analyticDatas);
}
void CurrencyManager::MinusBooster(BoostType type, int num, AnalyticData analyticDatas, bool fireEvent,
                                   std::string_view) {
  DoubleTap::TakeOne();
  BalanceReport report = ChangeBooster(type, num, Difference(GetBoosterQuantity(type), num));
  // Cards are turned into boosters, so giving them up is no use of a booster and the hook is not
  // called.
  if (!IsBoosterCard(type)) onBoosterUsed(type, num);
  Tell(BoostChangeEvent{}, fireEvent);
  Send(report, "BoostSpent", type, analyticDatas);
}
void CurrencyManager::SetBooster(BoostType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                 CURRENCY_CHANGE_TYPE) {
  BalanceReport report = ChangeBooster(type, num, num);
  Tell(BoostChangeEvent{}, raiseEvent);
  Send(report, "BoostForceSet", type, analyticDatas);
}

// --- free periods of boosters

// A booster's free period has a kind of its own.
static void SendUnlimited(const BalanceReport& report, const char* event, BoostType type,
                          const AnalyticData& data) {
  // NoBurnt is sent as "NoBurntUnlimit", which matches the name in BoostType. A kind renamed there
  // without the ending would no longer agree with the reports.
  report.Send(event, data, {BalanceReport::Step(), {"boost_type", ToString(type) + "Unlimit"}});
}

// The seconds left of a free period. It falls below zero once the end has passed and is -1 when no
// readable end is saved, so callers must test for more than 0, as BoostManager does.
int CurrencyManager::GetBoosterUnlimit(BoostType type) {
  auto end = DateTime::Parse(Saved().BoosterUnlimitedEnd(type));
  return end ? end->SecondsSince(DateTime::TrustedNow()) : -1;
}
void CurrencyManager::AddBoostUnlimit(BoostType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                      CURRENCY_CHANGE_TYPE changeType) {
  // Kinds without a free period end here, with no event and no report.
  if (!DataCurrency::HasUnlimited(type)) return;
  // Read once, so that the start and the remaining time are measured from the same moment.
  DateTime now = DateTime::TrustedNow();
  // A running period is made longer, and one that is over or was never saved starts now. With 60
  // seconds left, adding 300 ends it 360 from now; if it ended 40 seconds ago, it ends 300 from
  // now.
  DateTime start = std::max(now, DateTime::Parse(Saved().BoosterUnlimitedEnd(type)).value_or(now));
  // The start is never earlier than now, so an ended period counts as 0 here and not as a negative
  // time.
  int remaining = start.SecondsSince(now);
  Saved().SetBoosterUnlimitedEnd(type, start.AddSeconds(num).ToString());
  Tell(BoostUnlimitChangeEvent{}, raiseEvent);
  SendUnlimited({num, remaining, Sum(remaining, num)}, NameOf(changeType, "BoostEarn", "BoostPurchase"), type,
                analyticDatas);
}
void CurrencyManager::SetBoostUnlimit(BoostType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                      CURRENCY_CHANGE_TYPE) {
  if (!DataCurrency::HasUnlimited(type)) return;
  // Has to come before the new end is saved. Unlike the remaining time in AddBoostUnlimit it may
  // be negative, for a period that is over or missing.
  int before = GetBoosterUnlimit(type);
  // Counted from now, whatever was left: setting 100 while 500 remain makes the period shorter.
  Saved().SetBoosterUnlimitedEnd(type, DateTime::TrustedNow().AddSeconds(num).ToString());
  Tell(BoostUnlimitChangeEvent{}, raiseEvent);
  SendUnlimited({num, before, num}, "BoostForceSet", type, analyticDatas);
}

// --- clovers

int CurrencyManager::GetClover() { return Saved().Clover(); }

static void ChangeClover(const char* event, int num, int newBalance, bool raiseEvent,
                         const AnalyticData& data) {
  // Takes the old balance while it is still stored; the line after it overwrites it.
  BalanceReport report{num, Saved().Clover(), newBalance};
  Saved().SetClover(newBalance);
  Tell(EventPhotoPuzzle::CloverChanged{}, raiseEvent);
  report.Send(event, data, {});
}
void CurrencyManager::AddClover(int cloverAmount, bool raiseEvent, AnalyticData analyticData) {
  ChangeClover("AddClover", cloverAmount, Sum(GetClover(), cloverAmount), raiseEvent, analyticData);
}
void CurrencyManager::SubtractClover(int cloverAmount, bool raiseEvent, AnalyticData analyticData) {
  ChangeClover("SubtractClover", cloverAmount, Difference(GetClover(), cloverAmount), raiseEvent,
               analyticData);
}
void CurrencyManager::SetClover(int cloverAmount, bool raiseEvent, AnalyticData analyticData) {
  ChangeClover("SetClover", cloverAmount, cloverAmount, raiseEvent, analyticData);
}

// --- loyalty cards

int CurrencyManager::GetLoyaltyCard(RewardType type) {
  // A type that is neither card has a balance of 0.
  if (type == RewardType::GoldLoyaltyCard) return Saved().GoldLoyaltyCard();
  return type == RewardType::SilverLoyaltyCard ? Saved().SilverLoyaltyCard() : 0;
}
static void ChangeLoyaltyCard(const char* event, RewardType type, int num, int newBalance, bool raiseEvent,
                              const AnalyticData& data) {
  int before = CurrencyManager::GetLoyaltyCard(type);
  if (type == RewardType::GoldLoyaltyCard) Saved().SetGoldLoyaltyCard(newBalance);
  if (type == RewardType::SilverLoyaltyCard) Saved().SetSilverLoyaltyCard(newBalance);
  // The balance is read back through the getter, so a type for which neither setter ran is
  // reported with 0 after the change.
  BalanceReport report{num, before, CurrencyManager::GetLoyaltyCard(type)};
  Tell(LoyaltyCardChangeEvent{}, raiseEvent);
  const char* name = type == RewardType::GoldLoyaltyCard ? "GoldLoyaltyCard" : "SilverLoyaltyCard";
  report.Send(event, data, {BalanceReport::Step(), {"card_type", name}});
}
void CurrencyManager::AddLoyaltyCard(RewardType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                     CURRENCY_CHANGE_TYPE changeType, std::string_view) {
  ChangeLoyaltyCard(NameOf(changeType, "LoyaltyEarn", "LoyaltyPurchase"), type, num,
                    Sum(GetLoyaltyCard(type), num), raiseEvent, analyticDatas);
}
void CurrencyManager::MinusLoyaltyCard(RewardType type, int num, AnalyticData analyticDatas, bool fireEvent,
                                       std::string_view) {
  Button::RestAfterTap();
  ChangeLoyaltyCard("LoyaltySpent", type, num, Difference(GetLoyaltyCard(type), num), fireEvent,
                    analyticDatas);
}

// --- fashion and decoration cards

int CurrencyManager::GetFashionCard() { return Saved().FashionCard(); }

// Takes no raiseEvent, so screens hear of every change of fashion cards. The same holds for
// decoration cards.
static void ChangeFashionCard(const char* event, int num, int newBalance, const AnalyticData& data) {
  BalanceReport report{num, Saved().FashionCard(), newBalance};
  Saved().SetFashionCard(newBalance);
  Tell(FashionCardChangeEvent{});
  report.Send(event, data, {BalanceReport::Step()});
}
void CurrencyManager::AddFashionCard(int num, AnalyticData analyticDatas) {
  ChangeFashionCard("FashionCardAdd", num, Sum(GetFashionCard(), num), analyticDatas);
}
void CurrencyManager::MinusFashionCard(int num, AnalyticData analyticDatas) {
  Button::RestAfterTap();
  ChangeFashionCard("FashionCardSpent", num, Difference(GetFashionCard(), num), analyticDatas);
}
void CurrencyManager::SetFashionCard(int num, AnalyticData analyticDatas) {
  ChangeFashionCard("FashionCardSet", num, num, analyticDatas);
}

int CurrencyManager::GetCardDeco() { return Saved().CardDeco(); }

// Follows ChangeFashionCard, but the report goes out without the popups that led to the change.
static void ChangeCardDeco(const char* event, int num, int newBalance, const AnalyticData& data) {
  BalanceReport report{num, Saved().CardDeco(), newBalance};
  Saved().SetCardDeco(newBalance);
  Tell(CardDecoChangeEvent{});
  report.Send(event, data, {});
}
void CurrencyManager::AddCardDeco(int numCard, AnalyticData analyticDatas) {
  ChangeCardDeco("AddCardDeco", numCard, Sum(GetCardDeco(), numCard), analyticDatas);
}
void CurrencyManager::SubCardDeco(int numCard, AnalyticData analyticDatas) {
  Button::RestAfterTap();
  ChangeCardDeco("SubCardDeco", numCard, Difference(GetCardDeco(), numCard), analyticDatas);
}
void CurrencyManager::SetCardDeco(int numCard, AnalyticData analyticDatas) {
  ChangeCardDeco("SetCardDeco", numCard, numCard, analyticDatas);
}

// --- all balances

int CurrencyManager::GetGameRewardQuantity(RewardType type, int regionId) {
  // One way to ask for the balance behind any reward. The answers differ in unit: InfiniteLives
  // gives a time, the others an amount.
  switch (type) {
    case RewardType::Coin:
      // -1 stands for the newest region; any other number is taken as the region itself.
      return GetCoin(regionId == -1 ? GameUtils::GetNewestRegionId() : regionId);
    case RewardType::Gem:
      return GetGem();
    case RewardType::InfiniteLives:
      return HeartManager::GetUnlimitTime();
    case RewardType::HEART:
      return HeartManager::GetHeart();
    case RewardType::CARD_FASHION:
      return GetFashionCard();
    case RewardType::CARD_DECO:
      return GetCardDeco();
    case RewardType::GoldLoyaltyCard:
    case RewardType::SilverLoyaltyCard:
      return GetLoyaltyCard(type);
    default:
      // Everything not named above is looked up as a booster, so a new reward that is not one
      // needs a case of its own.
      return GetBoosterQuantity(BoosterOf(type));
  }
}

// Gives the first unlocked restaurant, in the order of the table, whose region holds at least num
// coins, or -1 if there is none. Coins belong to the region but the answer is a rest_id, so the
// two must not be mixed up by the caller.
int CurrencyManager::GetEnoughCoinHotelId(int num) {
  for (const MapData& row : TableMap::Get().datas)
    if (DataManager::Get().IsUnLock(row.rest_id) && GetCoin(row.region_id) >= num) return row.rest_id;
  return -1;
}

// Lets the screens read their balances anew without changing one, so nothing is saved or sent to
// the analytics. Each event has a Tell of its own, so that a screen failing at one does not keep
// the next from being fired.
void CurrencyManager::RaiseCurrencyEvent() {
  Tell(CoinChangeEvent{});
  Tell(BoostChangeEvent{});
  Tell(GemChangeEvent{});
  Tell(FashionCardChangeEvent{});
  Tell(BoostUnlimitChangeEvent{});
  Tell(RubyChangeEvent{});
}
