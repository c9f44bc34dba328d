#pragma once

#include "game/data/GrowsBack.h"
#include "game/data/OfPlayer.h"

// The player's lives. Losing a level costs one; they come back one by one, by the device's clock; for a while
// they may be unlimited.
class HeartManager {
 public:
  static constexpr const char* TimeRecoverKey = GrowsBack::TimeRecoverKey;
  static constexpr const char* TimeUnLimitKey = GrowsBack::TimeUnLimitKey;

  static const GrowsBack kHearts;

  static void Init() { isInit = true; }
  static void Update();  // gives back the lives that are due; called by the game's tick

  static int GetHeart();
  static bool IsFull();
  static bool CanPlay() { return IsUnLimit() || GetHeart() > 0; }
  static void AddHeart(int num);  // all of them, above the maximum, too
  static void SetFullHeart();
  static void Minus();

  static bool IsUnLimit() { return GetUnlimitTime() > 0; }
  static int GetUnlimitTime();  // seconds left; 0 or less when lives are not unlimited
  static void SetUnlimit(int seconds);
  static void AddUnlimit(int seconds);

  static DateTime GetTimeRecover();         // when the life now on its way set out
  static int GetTimeRecoverTimeLeft();      // seconds until it is there
  static void SetRecoverTime();             // it sets out now
  static void ResetRecoverTime();           // none is on its way
  static void AddTimeRecover(int seconds);  // moves its start

  // Plans the notification of a regained life, or cancels it.
  static void CheckPushNotification2();

  static inline bool isInit = false;
  static inline bool isLoseHeart = false;  // a life was lost; the map explains it once
  OF_PLAYER(isLoseHeart);
};
