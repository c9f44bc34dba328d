#include "game/data/HeartManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/I18nExtension.h"
#include "game/core/LocalNotificationManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"

static DataCurrency& Saved() { return DataManager::Get().currency; }
static const TableGlobal& Tuning() { return *TableManager::Instance().tableGlobal; }
// A table that says 0 would divide by it.
static int SecondsPerHeart() { return std::max(1, Tuning().heartInterval); }

// --- lives

int HeartManager::GetHeart() { return Saved().Hearts(); }
bool HeartManager::IsFull() { return GetHeart() >= Tuning().heartMax; }

void HeartManager::AddHeart(int num) {
  if (IsFull()) return;
  Saved().SetHearts(std::min(Sum(GetHeart(), num), Tuning().heartMax));
  if (IsFull()) ResetRecoverTime();
}
void HeartManager::SetFullHeart() {
  Saved().SetHearts(Tuning().heartMax);
  ResetRecoverTime();
}

void HeartManager::Minus() {
  if (GetHeart() < 1 || IsUnLimit()) return;
  isLoseHeart = true;
  Saved().SetHearts(GetHeart() - 1);
  if (Saved().GetString(TimeRecoverKey).empty()) SetRecoverTime();
}

// --- the next life

void HeartManager::Update() {
  if (!isInit || IsFull()) return;
  int64_t due = (DateTime::Now() - GetTimeRecover()) / 1000 / SecondsPerHeart();
  if (due < 1) return;
  // Without a start, or with one that cannot be read, centuries have passed: the player gets all lives.
  int num = ClampToInt(due);
  AddHeart(num);
  if (!IsFull()) AddTimeRecover(num * SecondsPerHeart());
}

DateTime HeartManager::GetTimeRecover() {
  std::string saved = Saved().GetString(TimeRecoverKey);
  auto start = DateTime::Parse(saved);
  // Further west it is earlier. Nobody waits there until it is as late as it was at home.
  bool isAhead = start && *start > DateTime::Now();
  if (isAhead || (!start && !saved.empty())) SetRecoverTime();
  return isAhead ? DateTime::Now() : start.value_or(DateTime());
}
int HeartManager::GetTimeRecoverTimeLeft() {
  return Difference(SecondsPerHeart(), DateTime::Now().SecondsSince(GetTimeRecover()));
}
void HeartManager::SetRecoverTime() { Saved().SetString(TimeRecoverKey, DateTime::Now().ToString()); }
void HeartManager::ResetRecoverTime() { Saved().SetString(TimeRecoverKey, ""); }
void HeartManager::AddTimeRecover(int seconds) {
  if (auto start = DateTime::Parse(Saved().GetString(TimeRecoverKey)))
    Saved().SetString(TimeRecoverKey, start->AddSeconds(seconds).ToString());
}

// --- unlimited lives

int HeartManager::GetUnlimitTime() {
  auto end = DateTime::Parse(Saved().GetString(TimeUnLimitKey));
  return end ? end->SecondsSince(DateTime::Now()) : 0;
}
void HeartManager::SetUnlimit(int seconds) {
  Saved().SetString(TimeUnLimitKey, DateTime::Now().AddSeconds(seconds).ToString());
  EventManager::Fire(UnLimitHeartEvent{});
}
void HeartManager::AddUnlimit(int seconds) {
  int left = GetUnlimitTime();
  SetUnlimit(left > 0 ? std::min(Sum(seconds, left), Tuning().heartUnlimitMax) : seconds);
}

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
  if (left < 1) return;
  int delay = NotBeforeEight(DateTime::Now().AddSeconds(left)).SecondsSince(DateTime::Now());
  // Who can play anyway does not wait for a life.
  if (delay < GetUnlimitTime()) return LocalNotificationManager::Cancel(kId);
  LocalNotificationManager::SendNotification(
      delay, I18nExtension::GetTextI18n("Notification/notification_heart_regain_content"), kId,
      I18nExtension::GetTextI18n("Notification/notification_heart_regain_title"), "layout_noti_heart_regain");
}
