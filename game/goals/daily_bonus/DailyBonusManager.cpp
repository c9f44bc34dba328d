#include "game/goals/daily_bonus/DailyBonusManager.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "game/core/DateTimeUtils.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/AutoPopup.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

static constexpr const char* kLastDay = "dailybonus_idx";
static constexpr const char* kLastTime = "dailybonus_time";

static DataCommon& Saved() { return DataManager::Get().common; }

DateTime DailyBonusManager::GetTimeDailyBonus() {
  return DateTime::Parse(Saved().GetString(kLastTime)).value_or(DateTime());
}
int DailyBonusManager::GetLastDay() { return Saved().GetInt(kLastDay); }

int DailyBonusManager::GetDayRewards(bool& claimInARow) {
  constexpr int64_t kDay = 86'400'000;
  int64_t since = DateTimeUtils::GetTomorrowTimeStamp() - GetTimeDailyBonus();
  if (since < -kDay) since = kDay;  // claimed while the clock was wrong: the next day is due
  claimInARow = since >= 0 && since < 2 * kDay;
  if (since < kDay) return -1;  // claimed today, or the clock went back
  return claimInARow ? std::clamp(GetLastDay() + 1, 1, TOTAL_DAY_REWARD) : 1;
}
int DailyBonusManager::GetDayRewards() {
  bool claimInARow = false;
  return GetDayRewards(claimInARow);
}

void DailyBonusManager::SaveDailyBonusState() {
  Saved().SetInt(kLastDay, std::max(0, GetDayRewards()));
  Saved().SetString(kLastTime, DateTimeUtils::GetTomorrowTimeStamp().ToString());
}

// --- reminders

static void Remind(DateTime day, int number) {
  double seconds = static_cast<double>(day.Date().AddSeconds(8 * 3600) - DateTime::Now()) / 1000;
  if (seconds <= 0) return;  // the phone would show it at once
  std::string style = TableGlobal::Get().localPushTemplate;
  bool isPlain = style.find_first_not_of(' ') == style.npos;
  std::string term = "Notification/push_noti_daily_bonus";
  LocalNotificationManager::SendNotification(
      isPlain ? seconds : std::floor(seconds), isPlain ? "" : I18nExtension::GetTextI18n(term + "_content"),
      LocalNotificationManager::DAILY_BONUS_ID + number,
      I18nExtension::GetTextI18n(isPlain ? term : term + "_title"),
      isPlain ? "layout_noti_daily_reward" : "layout_noti_daily_reward" + style);
}

static bool IsUnlocked() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockDailyBonus); }

void DailyBonusManager::CheckPushNotification() {
  if (!IsUnlocked()) return;
  DateTime last = GetTimeDailyBonus();
  if (Saved().GetString(kLastTime).empty()) {
    last = DateTimeUtils::GetTomorrowTimeStamp();
    Remind(last, 0);
  }
  int days = TableGlobal::Get().dailyBonusNotifyDay;
  for (int day = 1; day < days; ++day) Remind(last.AddDays(day), day);
}

MAP_ARRIVAL(AutoPopup::DailyBonus, []() -> Action<> {
  if (DailyBonusManager::GetDayRewards() == -1 || !IsUnlocked()) return {};
  return [] { PopupManager::Instance().OpenPopup(UIConstants::UIDailyBonus); };
});
