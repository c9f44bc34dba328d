#pragma once

#include "engine/object/Singleton.h"

// What happens all the time, wherever the player is: hearts and tickets grow back, reminders are handed to
// the phone while the game is away, and leaving a running level costs its heart.
class GameManager : public SingletonPersistent<GameManager> {
 public:
  bool needOpenNewestMap = true;  // the map opens the newest playable restaurant when it starts

  void OnStart() override;

  void Init();
  void UpdateInterval();
  void ResetOpenNewestMap() { needOpenNewestMap = false; }
  void ScheduleNotification();
  static bool IsCooking();  // in a level that is neither won nor lost yet

 private:
  void OnSceneLoaded();
  void OnApplicationPause(bool isPaused);
  void OnApplicationQuit();
  void CheckNotificationComeBack();
};
