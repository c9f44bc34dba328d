#pragma once

#include "game/monetisation/shop/RefillPopup.h"

namespace GamePlay {
enum class LevelModeType;
}

// An event has lives of its own: a lost or abandoned level of it costs one.
struct EventHearts {
  const GrowsBack& grows;
  GamePlay::LevelModeType mode;
  int (*secondsToPlay)();
  bool (*hasLevel)();  // that is still to be won

  // What more of them cost, and what the analytics are told.
  int (*price)();
  int (*perPurchase)();
  int (*perVideo)();
  int (*run)();
  const char *video, *changeType, *popup;

  bool IsOver() const { return secondsToPlay() < 1; }        // then none is taken or comes back
  bool AreOfUse() const { return !IsOver() && hasLevel(); }  // none is sold that isn't
  bool Minus() const;                                        // whether one was taken
  // Opens the popup that sells them, or says why not.
  void Offer() const;
  Refill ForSale() const;
};

// The hearts of one event, by the event's namespace: EventWT::HeartEventManager::Minus().
template <const EventHearts& hearts>
class EventHeartManager {
 public:
  static inline bool isInit = false;  // nothing grows before the event is known

  static void Init() { isInit = true; }
  static void Update() {
    if (isInit) hearts.grows.Update();
  }
  static int GetHeart() { return hearts.grows.count(); }
  static bool IsFull() { return hearts.grows.IsFull(); }
  static bool CanPlay() { return hearts.grows.CanPlay(); }
  static void AddHeart(int num) { hearts.grows.Add(num); }
  static void SetFullHeart() { hearts.grows.Fill(); }
  static void Minus() { hearts.Minus(); }

  static DateTime GetTimeRecover() { return hearts.grows.Start(); }
  static int GetTimeRecoverTimeLeft() { return hearts.grows.SecondsLeft(); }
  static void SetRecoverTime() { hearts.grows.BeginNow(); }
  static void ResetRecoverTime() { hearts.grows.EndWait(); }
  static void AddTimeRecover(int seconds) { hearts.grows.MoveStart(seconds); }

  static int GetUnlimitTime() { return hearts.grows.UnlimitedSeconds(); }
  static bool IsUnLimit() { return GetUnlimitTime() > 0; }
  static void AddUnlimit(int seconds) { hearts.grows.AddUnlimited(seconds); }
};

namespace EventWT {
extern const EventHearts kHearts;
using HeartEventManager = EventHeartManager<kHearts>;
}  // namespace EventWT

namespace EventTulip {
extern const EventHearts kHearts;
using HeartEventManager = EventHeartManager<kHearts>;
}  // namespace EventTulip
