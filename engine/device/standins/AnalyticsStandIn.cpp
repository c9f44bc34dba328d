/*
 * Turns analytics and attribution calls into DeviceLog entries, with their values gathered in a
 * JSON map. Nothing is sent from here. Only the origin of the installation is remembered:
 * AttributionStandIn::Start puts it into DeviceMemory, and a later run that finds it there stays
 * silent.
 */
#include "engine/device/standins/AnalyticsStandIn.h"

#include "engine/device/DeviceLog.h"
#include "engine/device/standins/Card.h"
#include "engine/device/standins/DeviceMemory.h"

void AnalyticsStandIn::LogEvent(const std::string& name, const Parameters& parameters) {
  Json values = Json::MakeMap();
  // The lambda is generic, so Json must be constructible from each type that a parameter can hold.
  for (const auto& [key, value] : parameters)
    values[key] = std::visit([](const auto& plain) { return Json(plain); }, value);
  DeviceLog::Add("analytics", name, std::move(values));
}
void AnalyticsStandIn::SetUserProperty(const std::string& name, const std::string& value) {
  DeviceLog::Add("property", name, Json(Json::Map{{"value", value}}));
}
void AnalyticsStandIn::SetUserId(const std::string& id) {
  DeviceLog::Add("property", "user id", Json(Json::Map{{"value", id}}));
}

// A new installation learns its origin a little after the start; nothing changes later.
void AttributionStandIn::Start(const std::string&, Action<const Attribution*> onChanged) {
  // Anything kept here means that the origin was already reported; onChanged is then not called at
  // all.
  if (DeviceMemory::Of("attribution").Size()) return;
  After(1, [onChanged] {
    DeviceMemory::Of("attribution")["network"] = Json("Organic");
    DeviceMemory::Changed();
    // Lives only as long as the callback runs, so a receiver must copy what it wants to keep.
    Attribution origin;
    origin.trackerName = origin.network = "Organic";
    onChanged(&origin);
  });
}

void AttributionStandIn::TrackEvent(const AttributionEvent& event) {
  Json values = Json::MakeMap();
  // Tests whether a revenue was given, not its amount: a given 0 is still logged. Empty texts
  // below are left out.
  if (event.revenue) values["revenue"] = Json(*event.revenue);
  if (!event.currency.empty()) values["currency"] = Json(event.currency);
  if (!event.transactionId.empty()) values["transaction"] = Json(event.transactionId);
  // The prefixes keep the two sets apart: a key "id" in both becomes "callback.id" and
  // "partner.id".
  for (const auto& [key, value] : event.callbackParameters) values["callback." + key] = Json(value);
  for (const auto& [key, value] : event.partnerParameters) values["partner." + key] = Json(value);
  DeviceLog::Add("attribution", event.token, std::move(values));
}

void AttributionStandIn::TrackAdvertRevenue(const AdvertRevenue& revenue) {
  DeviceLog::Add("attribution", "advert revenue",
                 Json(Json::Map{{"source", revenue.source},
                                {"revenue", revenue.revenue},
                                {"currency", revenue.currency},
                                {"network", revenue.network},
                                {"unit", revenue.unit},
                                {"placement", revenue.placement}}));
}
