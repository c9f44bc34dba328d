/*
 * Remembers between runs what the player has seen, refused and taken of the event popups. The
 * showings are kept through DataUtils as one JSON map by event id, the refusals in DataEventPopup
 * as two JSON texts, and taken events and bought packs as integer flags beside them. A change to a
 * JSON text reads it whole, alters it and writes it back. Text that cannot be parsed is logged and
 * counts as empty.
 */
#include "game/monetisation/event_popups/EventPopupChoices.h"

#include <algorithm>

#include "game/core/DateTimeUtils.h"
#include "game/core/JsonUtils.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/server/requests/ServerGift.h"

// Saved data is found by these exact texts, so changing one leaves what is already stored out of
// reach.
static constexpr const char* kShown = "event_show_times_key";
static constexpr const char* kNever = "ignored_evt";
static constexpr const char* kToday = "settings";

static DataEventPopup& Saved() { return DataManager::Get().evtPopup; }

template <class T>
static T ReadSaved(const std::string& text) {
  try {
    if (!text.empty()) return JsonUtils::DeserializeObject<T>(text);
  } catch (const std::exception& error) {
    Log::Error(std::string("event popups : ") + error.what());
  }
  return {};
}

// --- how often

using Shown = std::map<std::string, EventPopupShownData>;
static Shown ReadShown() { return ReadSaved<Shown>(DataUtils::GetString(kShown)); }
static void Save(const Shown& shown) { DataUtils::SetString(kShown, JsonUtils::SerializeObject(shown)); }
static std::string Now() { return DateTimeUtils::GetStringFormatExact(DateTime::Now()); }

bool EventPopupChoices::IsTooSoon(int eventId, int seconds) {
  Shown shown = ReadShown();
  auto found = shown.find(std::to_string(eventId));
  DateTime then;
  // With 0 seconds nothing is too soon, nor is an event without a readable date. The limit is
  // compared in milliseconds: 60 seconds become 60000, and a gap of exactly 60000 is still too
  // soon.
  return seconds != 0 && found != shown.end() && DateTimeUtils::TryParseExact(found->second.date, then) &&
         DateTime::Now() - then <= seconds * int64_t{1000};
}

bool EventPopupChoices::IsReachLimitShowTimesInDay(int eventId, int limit) {
  Shown shown = ReadShown();
  auto found = shown.find(std::to_string(eventId));
  // A limit of zero or less means that there is none.
  if (limit <= 0 || found == shown.end()) return false;
  DateTime then;
  DateTimeUtils::TryParseExact2(found->second.date, then);
  if (then.Date() == DateTime::Now().Date()) return found->second.showTimes >= limit;
  // A record of another day starts again at 0 and is saved at once, so this question also writes,
  // and the date it sets is the one IsTooSoon reads.
  found->second = {Now(), 0};
  Save(shown);
  return false;
}

void EventPopupChoices::CountShown(int eventId) {
  Shown shown = ReadShown();
  EventPopupShownData& record = shown[std::to_string(eventId)];
  // For a first showing the lookup has just made a record with 0, so the count becomes 1.
  record = {Now(), record.showTimes + 1};
  Save(shown);
}

// --- not wanted

struct EventPopupDontShowToday {
  int id = 0;
  std::string date;
  FIELDS(EventPopupDontShowToday, id, date)
};
using NotToday = std::map<std::string, EventPopupDontShowToday>;

static std::string Today() { return DateTimeUtils::ToShortDateStringExact(DateTime::Now()); }

void EventPopupChoices::SaveSettings(EVENT_POPUP_SETTING setting, int eventId) {
  // The second condition keeps an id from being listed twice.
  if (setting == EVENT_POPUP_SETTING::DONT_SHOW && !IsDontShowEventId(eventId)) {
    auto never = ReadSaved<std::vector<int>>(Saved().GetString(kNever));
    never.push_back(eventId);
    Saved().SetString(kNever, JsonUtils::SerializeObject(never));
  }
  if (setting == EVENT_POPUP_SETTING::DONT_SHOW_TODAY) {
    auto today = ReadSaved<NotToday>(Saved().GetString(kToday));
    today[std::to_string(eventId)] = {eventId, Today()};
    Saved().SetString(kToday, JsonUtils::SerializeObject(today));
  }
}

bool EventPopupChoices::IsDontShowEventId(int eventId) {
  auto never = ReadSaved<std::vector<int>>(Saved().GetString(kNever));
  return std::ranges::find(never, eventId) != never.end();
}

bool EventPopupChoices::SameDayShown(int eventId) {
  auto today = ReadSaved<NotToday>(Saved().GetString(kToday));
  auto found = today.find(std::to_string(eventId));
  // The refusal lapses by itself when the date changes; the old entry stays until a new refusal
  // replaces it.
  return found != today.end() && found->second.date == Today();
}

// --- bought

static std::string TakenKey(int eventId) { return "taken_" + std::to_string(eventId); }
bool EventPopupChoices::IsTaken(int eventId) {
  // Either is enough: the flag set by SetTaken, or the event's gift noted in ServerGift.
  return Saved().GetInt(TakenKey(eventId)) == 1 || ServerGift::Has(ServerGift::OfEvent(eventId));
}
void EventPopupChoices::SetTaken(int eventId) { Saved().SetInt(TakenKey(eventId), 1); }

static std::string KeyOf(int eventId, int packId) {
  // The separator keeps the ids apart: event 1 with pack 23 gives "buy_1_23", event 12 with pack 3
  // gives "buy_12_3".
  return "buy_" + std::to_string(eventId) + "_" + std::to_string(packId);
}
bool EventPopupChoices::IsBuyPackItem(int eventId, int packId) {
  return Saved().GetInt(KeyOf(eventId, packId), 0) == 1;
}
void EventPopupChoices::SetKeyBuyPackItem(int eventId, int packId) {
  Saved().SetInt(KeyOf(eventId, packId), 1);
}
