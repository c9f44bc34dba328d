/*
 * Counts down the seconds left of the chef race; if less than one is left at the start, it shows
 * the finish text at once and fires no event.
 */
#include "game/events/leaderboard/chef_race/ChefRaceTimer.h"

#include "game/core/EventManager.h"
#include "game/core/events/RaceEvents.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"

namespace EventChefRace {

COMPONENT(ChefRaceTimer);

void ChefRaceTimer::OnStart() {
  if (APIManager::GetEventTimeLeft() < 1) return ShowFinish();
  Begin(&APIManager::GetEventTimeLeft, {this, [this] {
                                          ShowFinish();
                                          EventManager::Fire(EventTimeEnded{});
                                        }});
}

}  // namespace EventChefRace
