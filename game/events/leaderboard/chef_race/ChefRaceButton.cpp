/*
 * Links the race's map button to its managers: it supplies the rank, the time left and the new
 * score, and opens the main popup or the intro. Values are fetched at each call, not stored here.
 */
#include "game/events/leaderboard/chef_race/ChefRaceButton.h"

#include "game/core/EventManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/events/leaderboard/chef_race/UIChefRaceIntro.h"
#include "game/ui/popups/Popups.h"

namespace EventChefRace {

COMPONENT(ChefRaceButton);

void ChefRaceButton::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &ChefRaceButton::OnRank);
  EventManager::Subscribe(this, &ChefRaceButton::OnRoundEnd);
  // Whoever leaves the game open for days meets the next race too.
  if (APIManager::GetTimeShowEvent() < 1) APIManager::GetEventTimeData();
}

// Also refreshes the rank badge, whatever the result, so the badge is only as recent as the last
// call.
bool ChefRaceButton::CanShow() {
  rank->SetActive(ChefRaceManager::IsRoundAvailable());
  txtRank->SetText("#" + std::to_string(ChefRaceManager::GetMyRank()));
  return ChefRaceManager::CanShowEventIcon();
}

int ChefRaceButton::SecondsLeft() { return APIManager::GetEventTimeLeft(); }
// Hands out the address of the manager's own cachedScore, so a write through it changes the value
// there.
int* ChefRaceButton::NewScore() { return &ChefRaceManager::cachedScore; }

void ChefRaceButton::Open() {
  ChefRaceManager::CanShowMainPopup() ? Popups::Open<UIChefRace>() : Popups::Open<UIChefRaceIntro>();
  GameAnalytics::TrackEvent("CLICK_BTN_CHEF_RACE_MAP");
}

}  // namespace EventChefRace
