#pragma once

#include "engine/device/standins/AdvertStandIn.h"
#include "engine/device/standins/AnalyticsStandIn.h"
#include "engine/device/standins/NotificationStandIn.h"
#include "engine/device/standins/RemoteConfigStandIn.h"
#include "engine/device/standins/SocialStandIn.h"
#include "engine/device/standins/StoreStandIn.h"

// The phone that a computer plays.
struct StandIns {
  AdvertStandIn adverts;
  ConsentStandIn consent;
  StoreStandIn store;
  NotificationStandIn notifications;
  AnalyticsStandIn analytics;
  AttributionStandIn attribution;
  RemoteConfigStandIn remoteConfig;
  SocialStandIn social;
  ReviewStandIn review;

  static StandIns& Get();
  static void Forget();
};
