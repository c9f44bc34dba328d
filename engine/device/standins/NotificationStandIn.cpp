/*
 * Moves notifications from scheduled_, sorted by delivery time, to displayed_ once the device's
 * clock reaches them. Open does so silently for what fell due between runs; Step also logs, shows
 * a banner and calls onReceived. Save copies both lists into DeviceMemory, so Open has to come
 * before any change, or the kept lists are overwritten.
 */
#include "engine/device/standins/NotificationStandIn.h"

#include <algorithm>
#include <cmath>

#include "engine/device/DeviceLog.h"
#include "engine/device/standins/Card.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/time/Time.h"

DateTime LocalNotification::DeliveryTime() const {
  // An offset of 120 minutes adds 7,200,000 ms. The offset is the one in force when this is
  // called, not when it was scheduled.
  return DateTime::FromUnixMillis(deliveryMillis + Time::UtcOffsetMinutes() * int64_t{60'000});
}

void NotificationStandIn::RegisterChannel(const std::string& id, const std::string& name,
                                          const std::string& description) {
  DeviceLog::Add("notification", "channel",
                 Json(Json::Map{{"id", id}, {"name", name}, {"description", description}}));
}

void NotificationStandIn::Schedule(LocalNotification notification, double secondsFromNow) {
  // Scheduling an id again replaces the one still waiting.
  Cancel(notification.id);
  // 1.5 seconds become 1500 ms. Zero or less is due at the next Step.
  notification.deliveryMillis = Time::DeviceMillis() + std::llround(secondsFromNow * 1000);
  DeviceLog::Add("notification", "schedule", ToJson(notification));
  auto place =
      std::upper_bound(scheduled_.begin(), scheduled_.end(), notification,
                       [](const auto& a, const auto& b) { return a.deliveryMillis < b.deliveryMillis; });
  scheduled_.insert(place, std::move(notification));
  Save();
}

void NotificationStandIn::Cancel(int id) {
  if (std::erase_if(scheduled_, [&](const LocalNotification& one) { return one.id == id; }) > 0) Save();
}
void NotificationStandIn::CancelAll() {
  scheduled_.clear();
  Save();
}
void NotificationStandIn::RemoveDisplayed() {
  displayed_.clear();
  Save();
}

void NotificationStandIn::Open() {
  const Json& kept = DeviceMemory::Of("notifications");
  if (const Json* list = kept.Find("scheduled")) scheduled_ = FromJson<std::vector<LocalNotification>>(*list);
  if (const Json* list = kept.Find("displayed")) displayed_ = FromJson<std::vector<LocalNotification>>(*list);
  while (!scheduled_.empty() && scheduled_.front().deliveryMillis <= Time::DeviceMillis()) {
    displayed_.push_back(scheduled_.front());
    scheduled_.erase(scheduled_.begin());
  }
}

void NotificationStandIn::Step() {
  while (!scheduled_.empty() && scheduled_.front().deliveryMillis <= Time::DeviceMillis()) {
    // Taken out and saved before onReceived, so a listener may schedule or cancel without
    // upsetting the loop or getting this one twice.
    LocalNotification due = std::move(scheduled_.front());
    scheduled_.erase(scheduled_.begin());
    displayed_.push_back(due);
    Save();
    DeviceLog::Add("notification", "received", ToJson(due));
    Card::Banner(due.title, due.body);
    onReceived(due);
  }
}

void NotificationStandIn::Save() {
  DeviceMemory::Of("notifications") =
      Json(Json::Map{{"scheduled", ToJson(scheduled_)}, {"displayed", ToJson(displayed_)}});
  DeviceMemory::Changed();
}
