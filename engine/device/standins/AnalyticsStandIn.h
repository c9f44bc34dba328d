/*
 * Neither class has fields of its own. Of their calls only AttributionStandIn::Start takes a
 * callback, through which it hands over the origin of the installation.
 */
#pragma once

#include "engine/device/AnalyticsService.h"

// Both write into the DeviceLog.
class AnalyticsStandIn : public AnalyticsService {
 public:
  void LogEvent(const std::string& name, const Parameters& parameters) override;
  void SetUserProperty(const std::string& name, const std::string& value) override;
  void SetUserId(const std::string& id) override;
};

class AttributionStandIn : public AttributionService {
 public:
  void Start(const std::string& appToken, Action<const Attribution*> onChanged) override;
  void TrackEvent(const AttributionEvent& event) override;
  void TrackAdvertRevenue(const AdvertRevenue& revenue) override;
};
