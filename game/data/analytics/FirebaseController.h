#pragma once

#include <memory>
#include <string>

#include "engine/device/AnalyticsService.h"
#include "engine/object/Listeners.h"
#include "engine/object/Singleton.h"
#include "game/core/device/AnalyticData.h"

struct APIServerCfg;

// Remote configuration and analytics. When the game starts it waits for the remote values a little while, but
// never long, before the game's content is looked at.
class FirebaseController : public SingletonPersistent<FirebaseController> {
 public:
  bool firebaseInitialized = false;  // the service may be used
  bool firebaseIniting = false;      // it is being asked whether it may
  bool isCallDownloadData = false;   // the content step has begun; it does once a run
  std::shared_ptr<APIServerCfg> apiServerConfig;
  static inline Listeners<> onContentDue;    // called when that step begins
  static inline Listeners<> onRemoteValues;  // new ones have come

  void OnStart() override;
  Routine InitDownloadData(double delay);
  void InitializeFirebase();

  // Empty for an unknown key.
  std::string GetRemoteConfigValue(const std::string& key);

  // Analytics. What is sent before the service may be used is lost.
  void TrackEvent(const std::string& name, AnalyticData data = {});
  void LogEvent(const std::string& name, const AnalyticsService::Parameters& parameters);
  void SetUserProperty(const std::string& name, const std::string& value);

  // --- written in server/account/PlayerCountry.cpp
  void ParseAPIServerCfg();
  // Finds out where the player lives, once in the life of the game.
  void GetPlayerCountry();
  Routine LookUpCountry();
  void GetPlayCountryFromServer();

 private:
  void OnDependenciesChecked(bool areAvailable);
  void FetchDataAsync();
  void FetchComplete(bool isFinished);
  void OnFetchDataComplete();
  void OnFetchDataCompleteWithErrorStatus();
  bool IsReady();
};
