#include "game/monetisation/offers/BeginnerPackManager.h"

#include "engine/time/DateTime.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/UIBeginnerPack.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::BeginnerPack, BeginnerPackManager::CanAutoPopup);
PURCHASED("BEGINNER_PACK", [](const PurchaseData&) { BeginnerPackManager::OnBought(); });

// The time is that of its end.
static constexpr const char *KEY_TIME = "bp_timer_n", *KEY_SHOW = "bp_show", *KEY_BUY = "bp_bought",
                            *KEY_LAST_ACTIVE_TIME = "bp_ltc";

static DataCommon& Saved() { return DataManager::Get().common; }

bool BeginnerPackManager::IsUnLock() {
  return GameUtils::IsFeatureUnlocked(TableBeginnerPack::Get().unlock_at);
}
bool BeginnerPackManager::IsBought() { return Saved().GetInt(KEY_BUY) == 1; }
void BeginnerPackManager::OnBought() { Saved().SetInt(KEY_BUY, 1); }

int BeginnerPackManager::GetTimeRemaining() {
  auto end = DateTime::Parse(Saved().GetString(KEY_TIME));
  return end ? end->SecondsSince(DateTime::Now()) : -1;
}

static bool CanShowNextTimeAutoPopup() {
  std::string text = Saved().GetString(KEY_LAST_ACTIVE_TIME);
  auto last = DateTime::Parse(text);
  return text.empty() ||
         (last && DateTime::Now().SecondsSince(*last) > TableBeginnerPack::Get().auto_popup_interval);
}

Action<> BeginnerPackManager::CanAutoPopup() {
  if (!IsUnLock() || IsBought() || !SpecialOfferManager::CanActiveBeginnerPack()) return {};
  bool isNew = Saved().GetInt(KEY_SHOW) == 0 || Saved().GetString(KEY_TIME).empty();
  if (!isNew && (GetTimeRemaining() < 1 || !CanShowNextTimeAutoPopup())) return {};
  return OneOfAVisit([isNew] {
    if (isNew) {
      Saved().SetInt(KEY_SHOW, 1);
      Saved().SetString(KEY_TIME, DateTime::Now().AddSeconds(TableBeginnerPack::Get().count_down).ToString());
    }
    Saved().SetString(KEY_LAST_ACTIVE_TIME, DateTime::Now().ToString());
    Popups::Open<UIBeginnerPack>();
  });
}

void BeginnerPackManager::CheckReshowPack() {
  std::string text = Saved().GetString(KEY_TIME);
  if (text.empty() || IsBought() || GetTimeRemaining() > 0 || !SpecialOfferManager::CanActiveBeginnerPack())
    return;
  if (DateTime::Parse(text) && -GetTimeRemaining() < TableBeginnerPack::Get().time_reshow) return;
  Saved().SetString(KEY_TIME, "");
  Saved().SetInt(KEY_SHOW, 0);
  Saved().SetString(KEY_LAST_ACTIVE_TIME, "");
}

bool BeginnerPackManager::CanShowButton() {
  return IsUnLock() && GetTimeRemaining() > 0 && !IsBought() && Saved().GetInt(KEY_SHOW) != 0;
}
