#pragma once

#include <vector>

struct MemberData;
struct EventWindow;

namespace EventChefRace {

// Asks the server when the chef race runs, and for people to race against.
class APIManager {
 public:
  static void GetEventTimeData();
  // Begins a round with them, and tells by GetPlayerDataEvent whether that went well.
  static void GetPlayersData();

  // What the server has said last.
  static const EventWindow* GetCurrentEventTimeData();  // none: there is no race
  static const std::vector<MemberData>& GetCurrentEventPlayerData();

  // In seconds, 0 or less when it is over or there is none.
  static int GetEventTimeLeft();  // to play
  static int GetTimeShowEvent();

  // Forgets the round.
  static void ResetData();
  // A new run of the race waits until the reward of a finished round is paid.
  static void FollowEvent();
};

}  // namespace EventChefRace
