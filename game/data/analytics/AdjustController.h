#pragma once

#include <string>

#include "engine/object/Singleton.h"

struct Attribution;

// Tells the attribution service, which knows through which advert a player came, about the events of its
// table.
class AdjustController : public SingletonPersistent<AdjustController> {
 public:
  // Issued by the service for this game.
  static inline std::string APP_TOKEN = "000000000000";
  static inline std::string EVT_KEY_INTERSTITIAL_SUCCESS = "aaaaa1";
  static inline std::string EVT_KEY_REWARD_VIDEO_SUCCESS = "aaaaa2";
  static inline std::string EVT_KEY_REWARD_VIDEO_REWARDED = "aaaaa3";

  void OnCreate() override;
  void TrackEvent(const std::string& token);
  void TrackingAutoEvent(const std::string& analyticsName);

 private:
  void OnAttributionChanged(const Attribution* attribution);
};
