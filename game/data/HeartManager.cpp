/*
 * Applies the general rules of GrowsBack to the player's lives. Calls go through kHearts, whose
 * functions reach the saved currency, the global table and the event manager. Losing a life also
 * sets a flag, and the regular update does nothing until Init has run. The notification is worked
 * out from the same count and times.
 */
#include "game/data/HeartManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"

static DataCurrency& Saved() { return DataManager::Get().currency; }

// Nothing is read until one of these functions is called, so the tables need not be loaded when
// this object is built. The last two must be set, because the unlimited methods call them without
// a check.
const GrowsBack HeartManager::kHearts{.saved = [] { return static_cast<DataItemBase*>(&Saved()); },
                                      .count = [] { return Saved().Hearts(); },
                                      .setCount = [](int count) { Saved().SetHearts(count); },
                                      .most = [] { return TableGlobal::Get().heartMax; },
                                      .secondsEach = [] { return TableGlobal::Get().heartInterval; },
                                      .longestUnlimited = [] { return TableGlobal::Get().heartUnlimitMax; },
                                      .tellUnlimited = [] { EventManager::Fire(UnLimitHeartEvent{}); }};

// --- lives

int HeartManager::GetHeart() { return kHearts.count(); }
bool HeartManager::IsFull() { return kHearts.IsFull(); }
void HeartManager::AddHeart(int num) { kHearts.Add(num); }
void HeartManager::SetFullHeart() { kHearts.Fill(); }
// The flag stays as it was when Take refuses, with no life left or during unlimited time.
void HeartManager::Minus() {
  if (kHearts.Take()) isLoseHeart = true;
}

// --- the next life

void HeartManager::Update() {
  // With 1800 seconds each and 4000 passed, 2 of 5 lives become 4 and the start moves by 3600, so
  // 400 seconds still count.
  if (isInit) kHearts.Update();
}
// May write: a saved start later than the clock is replaced by now.
DateTime HeartManager::GetTimeRecover() { return kHearts.Start(); }
int HeartManager::GetTimeRecoverTimeLeft() { return kHearts.SecondsLeft(); }
void HeartManager::SetRecoverTime() { kHearts.BeginNow(); }
void HeartManager::ResetRecoverTime() { kHearts.EndWait(); }
// A positive number makes the wait longer, a negative one shorter.
void HeartManager::AddTimeRecover(int seconds) { kHearts.MoveStart(seconds); }

// --- unlimited lives

int HeartManager::GetUnlimitTime() { return kHearts.UnlimitedSeconds(); }
void HeartManager::SetUnlimit(int seconds) { kHearts.SetUnlimited(seconds); }
// With at most 7200, 3600 left and 5400 added give 7200.
void HeartManager::AddUnlimit(int seconds) { kHearts.AddUnlimited(seconds); }

// --- the notification

// Nobody is woken: what falls into the night comes at eight in the morning.
static DateTime NotBeforeEight(DateTime moment) {
  DateTime eightToday = DateTime::Now().Date().AddSeconds(8 * 3600);
  if (moment.Hour() < 8) return std::max(moment, eightToday);
  if (moment.Hour() > 21) return std::max(moment, eightToday.AddDays(1));
  return moment;
}

void HeartManager::CheckPushNotification2() {
  constexpr int kId = LocalNotificationManager::HEART_NOTIFICATION_ID;
  if (GetHeart() >= 1) return LocalNotificationManager::Cancel(kId);
  int left = GetTimeRecoverTimeLeft();
  // A plan made earlier is left as it is.
  if (left < 1) return;
  int delay = NotBeforeEight(DateTime::Now().AddSeconds(left)).SecondsSince(DateTime::Now());
  // Who can play anyway does not wait for a life.
  if (delay < GetUnlimitTime()) return LocalNotificationManager::Cancel(kId);
  LocalNotificationManager::SendNotification(
      delay, I18nExtension::GetTextI18n("Notification/notification_heart_regain_content"), kId,
      I18nExtension::GetTextI18n("Notification/notification_heart_regain_title"), "layout_noti_heart_regain");
}
