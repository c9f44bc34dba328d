/*
 * Works the life of a pack from four saved keys, named by each TimedPack. ComeUp decides on
 * arrival whether it is due, and the action it returns starts the clock and notes the showing;
 * BeginAnew later clears those keys, so that ComeUp finds it new again.
 */
#include "game/monetisation/offers/TimedPack.h"

#include "engine/time/DateTime.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableOffers.h"
#include "game/monetisation/offers/OfferPopup.h"

static DataCommon& Saved() { return DataManager::Get().common; }

bool TimedPack::IsUnlocked() const { return GameUtils::IsFeatureUnlocked(table().unlock_at); }
bool TimedPack::IsBought() const { return Saved().GetInt(bought) == 1; }
void TimedPack::NoteBought() const { Saved().SetInt(bought, 1); }

int TimedPack::SecondsLeft() const {
  auto saved = DateTime::Parse(Saved().GetString(time));
  if (!saved) return 0;
  return saved->AddSeconds(keepsEnd ? 0 : table().count_down).SecondsSince(DateTime::Now());
}

static bool IsLongAgo(const std::string& moment, int seconds) {
  auto then = DateTime::Parse(moment);
  // Never shown counts as long ago, an unreadable moment doesn't. With 3600 seconds to wait, 3600
  // is still too soon and 3601 is enough.
  return moment.empty() || (then && DateTime::Now().SecondsSince(*then) > seconds);
}

Action<> TimedPack::ComeUp() const {
  if (!IsUnlocked() || IsBought()) return {};
  bool isNew = Saved().GetInt(shown) == 0 || Saved().GetString(time).empty();
  if (!isNew && (SecondsLeft() < 1 || !IsLongAgo(Saved().GetString(lastShown), table().auto_popup_interval)))
    return {};
  // The pack is copied into the action, which runs later. Nothing is saved until then, so a
  // turned-away offer loses none of its time.
  return OneOfAVisit([isNew, pack = *this] {
    DateTime now = DateTime::Now();
    if (isNew) {
      Saved().SetInt(pack.shown, 1);
      Saved().SetString(pack.time, now.AddSeconds(pack.keepsEnd ? pack.table().count_down : 0).ToString());
    }
    Saved().SetString(pack.lastShown, now.ToString());
    pack.open();
  });
}

void TimedPack::BeginAnew() const {
  std::string saved = Saved().GetString(time);
  if (saved.empty() || IsBought() || SecondsLeft() > 0) return;
  // Once over, the negated value is the time since the end: 500 seconds after it, a time_reshow of
  // 600 still holds it back. An unreadable time skips the wait.
  if (DateTime::Parse(saved) && -SecondsLeft() < table().time_reshow) return;
  Saved().SetString(time, "");
  Saved().SetInt(shown, 0);
  Saved().SetString(lastShown, "");
}
