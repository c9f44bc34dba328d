#pragma once

#include "game/data/DataItemBase.h"

enum class BoostType;

// The player's balances, and what was reached in each restaurant. CurrencyManager and HeartManager change
// them by the rules; the sync compares two saves by this item alone.
class DataCurrency : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;

  int Gems() { return GetInt("pg"); }
  void SetGems(int value);  // also a property of the player in the analytics
  int GemEarn() { return GetInt("pg_earn"); }
  int GemSpent() { return GetInt("pg_spent"); }

  int Hearts();               // a new player has them all
  void SetHearts(int value);  // fires HeartChangeEvent

  SAVED_INT(Clover, "clover", 0)
  SAVED_INT(GoldLoyaltyCard, "g_loy", 0)
  SAVED_INT(SilverLoyaltyCard, "s_loy", 0)
  SAVED_INT(GemSpentLoyalty, "gs_loy", 0)  // toward the next silver card
  SAVED_INT(FashionCard, "fc", 0)
  SAVED_INT(CardDeco, "card_deco", 0)

  SAVED_INT(TotalBuyIAP, "b_iap", 0)
  SAVED_FLOAT(TotalMoneySpent, "total_money_s", 0)
  SAVED_INT(DisableInterAds, "disable_inter", 0)
  SAVED_FLOAT(TotalAdsRevenue, "total_ads_rev", 0)
  SAVED_INT(TotalWatchAds, "total_watch_ad", 0)
  SAVED_INT(TotalWatchAdsInter, "ads_inter_c", 0)
  SAVED_INT(TotalWatchAdsAppOpen, "ads_ao_c", 0)
  SAVED_INT(TotalWatchAdsFree, "total_rw_free", 0)

  // So often the account's saved game was sent to the server. Counted before it goes, so that the copy there
  // has a larger number only when this device has lost what it saved last, or another one has played on. The
  // server takes no push whose number isn't above its copy's.
  SAVED_INT(PushCount, "push", 0)

  // Boosters and booster cards. Kinds that are not counted here have 0 and stay so.
  int Booster(BoostType type);
  void SetBooster(BoostType type, int value);
  // When a booster's free period ends, by the trusted clock; empty for none.
  static bool HasUnlimited(BoostType type);
  std::string BoosterUnlimitedEnd(BoostType type);
  void SetBoosterUnlimitedEnd(BoostType type, const std::string& time);

  bool IsUnLock(int mapId);
  void SetUnLock(int mapId, int unlock);
  int GetLevelMap(int mapId);  // the highest level reached
  void SetLevelMap(int mapId, int level);
  int GetUpgradeCountMap(int mapId);

 protected:
  bool IsWon(std::string_view key) const override;
};
