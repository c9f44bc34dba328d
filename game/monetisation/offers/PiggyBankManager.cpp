/*
 * Runs one piggy bank after another out of a few saved keys. AddAmount fills the current one, and
 * the win that fills it up also saves its end; from then on it can be bought until that time.
 * Purchase and expiry both go through NoteEnd, which empties it, raises its number and records the
 * day and the newest restaurant, from which HasComeBack tells when the next may appear. An empty
 * end therefore means either filling or away.
 */
#include "game/monetisation/offers/PiggyBankManager.h"

#include <algorithm>

#include "game/core/DateTimeUtils.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/offers/UIPiggyBank.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/popups/Popups.h"

static constexpr const char* kQuantity = "pg_qty";
static constexpr const char* kEnd = "pg_time";
static constexpr const char* kShown = "pg_show";  // the full one has shown itself
static constexpr const char* kPack = "pg_id";
static constexpr const char* kNumber = "pg_no";           // how many there were before
static constexpr const char* kLastRestaurant = "pg_mid";  // the newest when the last one ended
static constexpr const char* kLastDay = "pg_cktime";      // on which it ended

static DataCommon& Saved() { return DataManager::Get().common; }

MAP_ARRIVAL(AutoPopup::PiggyBank, PiggyBankManager::CanAutoPiggyBankPopup);
// One that is paid late may be gone, and another be filling: that one stays, with all that is in it.
PURCHASED("PIGGY_BANK", [](const PurchaseData& paid) {
  if (paid.id != PiggyBankManager::GetNumber()) return;
  int paidFor = paid.rewards.empty() ? 0 : paid.rewards.front().number;
  // Worked out before OnBuy, which sets the quantity to 0, and written back after it. With 320
  // gems inside and 300 paid for, the next one starts with 20.
  int left = std::max(0, PiggyBankManager::GetCurrentAmount() - paidFor);
  PiggyBankManager::OnBuy();
  Saved().SetInt(kQuantity, left);  // for the next
});

const PiggyBankData* PiggyBankManager::GetCurrentPackData() {
  const auto& packs = TablePiggyBank::Get().datas;
  int id = Saved().GetInt(kPack, -1);
  // With nothing saved the pack with id 1 is meant. An id that the table lacks falls back to the
  // first row, and only an empty table gives null.
  auto found = std::ranges::find(packs, id == -1 ? 1 : id, &PiggyBankData::id);
  if (found != packs.end()) return &*found;
  return packs.empty() ? nullptr : &packs.front();
}

bool PiggyBankManager::IsUnLock() {
  const PiggyBankData* pack = GetCurrentPackData();
  return pack && GameUtils::IsFeatureUnlocked(pack->unlock_at);
}

bool PiggyBankManager::IsFull() {
  const PiggyBankData* pack = GetCurrentPackData();
  return pack && GetCurrentAmount() >= pack->max_amount;
}

int PiggyBankManager::GetCurrentAmount() { return Saved().GetInt(kQuantity, 0); }

int PiggyBankManager::GetNumber() { return Saved().GetInt(kNumber, 0); }

int PiggyBankManager::GetSale() {
  const PiggyBankData* pack = GetCurrentPackData();
  int amount = GetCurrentAmount();
  // The price is fixed, so fewer gems make a smaller sale. With a sale of 50 and a max_amount of
  // 1000, 1000 gems give 50, 800 give 100 - 62 = 38, and 400 would give -25, which becomes 0.
  return pack && amount > 0 ? std::max(0, 100 - (100 - pack->sale) * pack->max_amount / amount) : 0;
}

int PiggyBankManager::GetTimeRemaining() {
  DateTime end;
  // Zero or below once the end has passed, and -1 also when no end can be read.
  return DateTimeUtils::TryParseExact(Saved().GetString(kEnd), end) ? end.SecondsSince(DateTime::Now()) : -1;
}

// --- coming and going

static void NoteEnd() {
  // The new number is what lets the purchase handler tell a late payment for the old one from one
  // for its successor.
  Saved().SetInt(kNumber, Saved().GetInt(kNumber, 0) + 1);
  Saved().SetInt(kQuantity, 0);
  Saved().SetInt(kShown, 0);
  Saved().SetString(kEnd, "");
  Saved().SetString(kLastDay, DateTimeUtils::ToShortDateStringExact(DateTime::Now()));
  Saved().SetInt(kLastRestaurant, RestDataManager::GetNewestUnlockedRestId());
}

// A change of the newest restaurant brings it back at once; otherwise the days must pass, and with
// afterDays at 0 they never count. Before the first end the saved restaurant reads 0, so any other
// newest id lets the first one appear without waiting.
static bool HasComeBack(int afterDays) {
  if (Saved().GetInt(kLastRestaurant, 0) != RestDataManager::GetNewestUnlockedRestId()) return true;
  DateTime ended;
  return afterDays > 0 && DateTimeUtils::TryParseShortDate2(Saved().GetString(kLastDay), ended) &&
         DateTime::Now() >= ended.AddDays(afterDays);
}

bool PiggyBankManager::CanShowPiggyBankButton() {
  if (!IsUnLock()) return false;
  if (Saved().GetString(kEnd).empty()) return HasComeBack(GetCurrentPackData()->reactive_day);
  if (GetTimeRemaining() > 0) return true;
  // Asking is what ends it: nothing else here watches the clock, so this call changes the saved
  // game.
  NoteEnd();
  return false;
}

void PiggyBankManager::AddAmount(bool hardLevel) {
  // The order matters: the first call ends one whose time is over, and its true answer also means
  // that there is a pack to read below.
  if (!CanShowPiggyBankButton() || IsFull()) return;
  const PiggyBankData& pack = *GetCurrentPackData();
  addedValue = cachedScore = hardLevel ? pack.add_amount_hard_lvl : pack.add_amount;
  int amount = GetCurrentAmount() + addedValue;
  // Reaching the limit starts the clock. With 980 inside, 50 added and a limit of 1000, the end is
  // saved and the quantity is cut from 1030 to 1000.
  if (amount >= pack.max_amount)
    Saved().SetString(kEnd, DateTime::Now().AddSeconds(pack.count_down).ToString());
  Saved().SetInt(kQuantity, std::min(amount, pack.max_amount));
}

void PiggyBankManager::OnBuy() {
  const PiggyBankData* pack = GetCurrentPackData();
  // A next_pack_id of -1 keeps the present pack, which then repeats.
  if (pack && pack->next_pack_id != -1) Saved().SetInt(kPack, pack->next_pack_id);
  NoteEnd();
}

// --- on the map

Action<> PiggyBankManager::CanAutoPiggyBankPopup() {
  if (!IsUnLock() || !IsFull() || GetTimeRemaining() < 1 || Saved().GetInt(kShown, 0) != 0) return {};
  return OneOfAVisit([] {
    Popups::Open<UIPiggyBank>();
    // Marked only when it really opens. If OneOfAVisit turns it away, it is still due on a later
    // arrival.
    Saved().SetInt(kShown, 1);
    cachedScore = 0;
  });
}

void PiggyBankManager::CheckPushNotification() {
  // The tables must be loaded first, as the other two questions read them.
  if (!TableManager::Instance().IS_INIT || !IsUnLock() || !IsFull()) return;
  const TableGlobal& global = TableGlobal::Get();
  const std::string& style = global.localPushTemplate;
  // A template that is empty or only spaces picks the plain layout and a single text instead of
  // title and content.
  bool isPlain = style.find_first_not_of(' ') == style.npos;
  int number = 0;
  for (int lead : {global.piggyBankPush1, global.piggyBankPush2, global.piggyBankPush3}) {
    int id = 100000 + number;  // of its own: a second one would take the place of the first
    std::string which = std::to_string(++number), key = "Notification/piggy_bank_notification" + which;
    // With 10000 seconds left and a lead of 3600 it is sent in 6400. A lead that is already past
    // is skipped, but its number is used up, so the others keep their ids and texts.
    if (int delay = GetTimeRemaining() - lead; delay > 0)
      LocalNotificationManager::SendNotification(
          delay, isPlain ? "" : I18nExtension::GetTextI18n(key + "_content"), id,
          I18nExtension::GetTextI18n(isPlain ? key : key + "_title"),
          isPlain ? "layout_noti_piggy1" : "layout_noti_piggy" + which + style);
  }
}
