/*
 * Decides when the UINoAds offer opens by itself and when its button shows. CanAutoPopup, asked on
 * arrival at the map, follows the saved keys through the offer's life: not yet begun, running,
 * over, then waiting until a chosen restaurant reaches a level, when Begin starts it again. The
 * win count and timeRemaining aren't saved here.
 */
#include "game/monetisation/offers/NoAdsManager.h"

#include "engine/time/DateTime.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/offers/UINoAds.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::NoAds, NoAdsManager::CanAutoPopup);

static constexpr const char *KEY_SHOW_INTERSTITITAL = "sh_inter", *KEY_NO_ADS_AUTO_POP = "noads_pop",
                            *KEY_NO_ADS_TIME = "noads_t", *KEY_NO_ADS_MAP_ID = "noads_id";

static DataCommon& Saved() { return DataManager::Get().common; }

static bool IsMeant() {
  return DataManager::Get().currency.TotalBuyIAP() < 1 && Saved().GetInt(KEY_SHOW_INTERSTITITAL) != 0;
}

// An unreadable beginning was long ago.
static int SecondsLeft() {
  // Only the start is saved, so the end moves with the table: with a count_down of 3600 and a
  // start 600 seconds ago, 3000 are left.
  auto start = DateTime::Parse(Saved().GetString(KEY_NO_ADS_TIME));
  return start ? start->AddSeconds(TableNoAds::Get().count_down).SecondsSince(DateTime::Now()) : 0;
}

void NoAdsManager::OpenPopup() {
  levelWinCount = 0;
  Popups::Open<UINoAds>();
}

static void Begin() {
  Saved().SetInt(KEY_NO_ADS_AUTO_POP, 1);
  Saved().SetString(KEY_NO_ADS_TIME, DateTime::Now().ToString());
  // 0 means that no next restaurant is chosen. An id left from the last time would make the coming
  // end skip OnExpried.
  Saved().SetInt(KEY_NO_ADS_MAP_ID, 0);
  NoAdsManager::OpenPopup();
}

Action<> NoAdsManager::CanAutoPopup() {
  if (Popups::IsOpen<UINoAds>() || !IsMeant()) return {};
  if (Saved().GetInt(KEY_NO_ADS_AUTO_POP) == 0) return OneOfAVisit(&Begin);
  if (Saved().GetString(KEY_NO_ADS_TIME).empty()) return {};
  if (SecondsLeft() > 0)
    return levelWinCount < TableNoAds::Get().auto_pop_win_count ? Action<>() : OneOfAVisit(&OpenPopup);

  int restId = Saved().GetInt(KEY_NO_ADS_MAP_ID);
  // The first arrival after the end only picks the restaurant. While there is no next one the id
  // stays 0, and later arrivals ask again.
  if (restId == 0) {
    OnExpried();
    return {};
  }
  return DataManager::Get().GetHotelLevel(restId) < TableNoAds::Get().auto_pop_level_next_map
             ? Action<>()
             : OneOfAVisit(&Begin);
}

bool NoAdsManager::CanShowButton() {
  if (!IsMeant() || SecondsLeft() <= 0) return false;
  // Written on success alone; after a false answer it keeps its earlier value.
  timeRemaining = SecondsLeft();
  return true;
}

void NoAdsManager::OnExpried() {
  if (const MapData* next = RestDataManager::FindNextMapData(GameUtils::GetNewestRestId()))
    Saved().SetInt(KEY_NO_ADS_MAP_ID, next->rest_id);
}
