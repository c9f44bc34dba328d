#include "game/monetisation/offers/SpecialOfferManager.h"

#include "engine/time/DateTime.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/UISpecialOffer.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::SpecialOffer, SpecialOfferManager::CanAutoPopup);
PURCHASED("SPECIAL_OFFER", [](const PurchaseData&) { SpecialOfferManager::OnBuy(); });

static constexpr const char *KEY_SHOW = "sps", *KEY_BUY = "spb", *KEY_TIME = "spt",
                            *KEY_LAST_ACTIVE_TIME = "spt_ltc";

static DataCommon& Saved() { return DataManager::Get().common; }
static bool HasPaid() { return DataManager::Get().currency.TotalBuyIAP() > 0; }
static void Note(const char* key) { Saved().SetString(key, DateTime::Now().ToString()); }

bool SpecialOfferManager::IsBuy() { return Saved().GetInt(KEY_BUY) == 1; }
void SpecialOfferManager::OnBuy() { Saved().SetInt(KEY_BUY, 1); }

int SpecialOfferManager::GetTimeRemain() {
  auto start = DateTime::Parse(Saved().GetString(KEY_TIME));
  return start ? start->AddSeconds(TableSpecialOffer::Get().count_down).SecondsSince(DateTime::Now()) : 0;
}

static bool CanShowNextTimeAutoPopup() {
  std::string text = Saved().GetString(KEY_LAST_ACTIVE_TIME);
  auto last = DateTime::Parse(text);
  return text.empty() ||
         (last && DateTime::Now().SecondsSince(*last) > TableSpecialOffer::Get().auto_popup_interval);
}

Action<> SpecialOfferManager::CanAutoPopup() {
  if (!GameUtils::IsFeatureUnlocked(TableSpecialOffer::Get().unlock_at) || autoPoupCalled || IsBuy())
    return {};
  bool isNew = Saved().GetInt(KEY_SHOW) == 0;
  if (!isNew && (GetTimeRemain() < 1 || !CanShowNextTimeAutoPopup())) return {};
  return OneOfAVisit([isNew] {
    autoPoupCalled = true;
    if (isNew) {
      Saved().SetInt(KEY_SHOW, 1);
      Note(KEY_TIME);
    }
    Note(KEY_LAST_ACTIVE_TIME);
    Popups::Open<UISpecialOffer>();
  });
}

bool SpecialOfferManager::CanShowBtn(int& secondsLeft) {
  secondsLeft = 0;
  if (!GameUtils::IsFeatureUnlocked(TableSpecialOffer::Get().unlock_at) || IsBuy() ||
      Saved().GetString(KEY_TIME).empty())
    return false;
  secondsLeft = GetTimeRemain();
  return secondsLeft > 0;
}

void SpecialOfferManager::CheckReshowPack() {
  std::string text = Saved().GetString(KEY_TIME);
  if (text.empty() || GetTimeRemain() > 0 || HasPaid() || IsBuy()) return;
  if (DateTime::Parse(text) && -GetTimeRemain() < TableSpecialOffer::Get().time_reshow) return;
  Saved().SetString(KEY_TIME, "");
  Saved().SetInt(KEY_SHOW, 0);
  Saved().SetString(KEY_LAST_ACTIVE_TIME, "");
}

bool SpecialOfferManager::CanActiveBeginnerPack() { return IsBuy() || (HasPaid() && GetTimeRemain() < 1); }
