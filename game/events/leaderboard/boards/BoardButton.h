#pragma once

#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "game/map/MapButton.h"
#include "game/server/account/APIServerManager.h"

// The map's way to an event with a board: the time left, then that it is over, until it is no longer shown.
// The board is kept fresh meanwhile, but not while somebody looks at it. `API` is the event's APIManager.
template <class API>
class BoardButton : public MapButton {
 public:
  void OnCreate() override {
    MapButton::OnCreate();
    Tween::Delay(this, 1).UseRealTime().SetLoops(-1).OnLoop({this, &BoardButton::KeepFresh});
    if (!APIServerManager::Instance().IsLoggedIn()) return;  // the login asks for both
    // Whoever leaves the game open for days meets the next event too.
    if (API::GetTimeShowEvent() < 1) API::GetEventData();
    API::GetEventRewardEnd();
  }

 protected:
  bool CanShow() override { return API::eventData && API::UnlockFeature(); }
  int SecondsLeft() override { return API::GetTimeRemainEvent(); }
  // Who had no part in it is not told that it is over.
  int SecondsAfterEnd() override { return HasPoints() ? API::GetTimeShowEvent() : 0; }

  virtual bool IsLookedAt() const = 0;
  virtual int RefreshSeconds() const { return 30; }

 private:
  static bool HasPoints() {
    const auto* me = API::GetCurrentMeData();
    if constexpr (requires { me->total_score; })
      return me && me->total_score > 0;
    else
      return me && me->score > 0;
  }
  void KeepFresh() {
    if (Time::TrustedMillis() - renewedAt < 1000 * RefreshSeconds() || IsLookedAt()) return;
    renewedAt = Time::TrustedMillis();
    if (node().activeSelf() && API::eventData) API::CheckToGetNewLeader();
    API::CheckEnd();
  }

  // By the clock that goes on during a level, and while the phone sleeps.
  static inline int64_t renewedAt = 0;
};
