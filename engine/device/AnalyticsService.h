#pragma once

#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/data/Json.h"
#include "engine/object/Action.h"

// Where named events of the game are counted.
class AnalyticsService {
 public:
  using Parameters = std::vector<std::pair<std::string, std::variant<int64_t, double, std::string>>>;

  virtual ~AnalyticsService() = default;
  virtual void LogEvent(const std::string& name, const Parameters& parameters) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
  virtual void SetUserId(const std::string& id) = 0;  // also named in crash reports
};

// Through which advert the player came.
struct Attribution {
  std::string trackerName, network, campaign, adgroup, creative, adid, clickLabel, trackerToken;
};
struct AttributionEvent {
  std::string token;
  std::optional<double> revenue;
  std::string currency, transactionId;
  std::vector<std::pair<std::string, std::string>> callbackParameters, partnerParameters;
};
struct AdvertRevenue {
  std::string source, currency, network, unit, placement;
  double revenue = 0;
};

class AttributionService {
 public:
  virtual ~AttributionService() = default;
  // The notice comes when the origin is learnt or changes; it may be none.
  virtual void Start(const std::string& appToken, Action<const Attribution*> onChanged) = 0;
  virtual void TrackEvent(const AttributionEvent& event) = 0;
  virtual void TrackAdvertRevenue(const AdvertRevenue& revenue) = 0;
};
