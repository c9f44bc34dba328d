#pragma once

// What asks the game server which run is on: at the start, after each login, and once another saved game is
// here. Stands once in the event's source file:
//
//   LIVE_EVENT(APIManager::GetEventData);
#define LIVE_EVENT(ask) [[maybe_unused]] static const bool asksTheServer = LiveEvents::Add(ask)

class LiveEvents {
 public:
  static bool Add(void (*ask)());
  static void AskAll();
};
