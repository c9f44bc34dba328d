/*
 * Puts the chef race on the map: the player's rank, the time left, and the way into the race or
 * its intro. What it shows comes from ChefRaceManager and APIManager; the button keeps no state of
 * the race here.
 */
#include "game/events/leaderboard/ChefRaceButton.h"

#include "game/core/EventManager.h"
#include "game/core/device/GameAnalytics.h"
#include "game/events/leaderboard/ChefRaceManager.h"
#include "game/events/leaderboard/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/UIChefRace.h"
#include "game/events/leaderboard/UIChefRaceIntro.h"
#include "game/ui/Popups.h"

namespace EventChefRace {

COMPONENT(ChefRaceButton);

void ChefRaceButton::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &ChefRaceButton::OnRank);
  EventManager::Subscribe(this, &ChefRaceButton::OnRoundEnd);
  // Whoever leaves the game open for days meets the next race too.
  if (APIManager::GetTimeShowEvent() < 1) APIManager::GetEventTimeData();
}

// Also brings the rank up to date, and does so before it answers, even if the icon then stays
// hidden.
bool ChefRaceButton::CanShow() {
  rank->SetActive(ChefRaceManager::IsRoundAvailable());
  txtRank->SetText("#" + std::to_string(ChefRaceManager::GetMyRank()));
  return ChefRaceManager::CanShowEventIcon();
}

int ChefRaceButton::SecondsLeft() { return APIManager::GetEventTimeLeft(); }
// Points at the manager's own counter, so a change made through it is seen by everyone who reads
// cachedScore.
int* ChefRaceButton::NewScore() { return &ChefRaceManager::cachedScore; }

void ChefRaceButton::Open() {
  ChefRaceManager::CanShowMainPopup() ? Popups::Open<UIChefRace>() : Popups::Open<UIChefRaceIntro>();
  GameAnalytics::TrackEvent("CLICK_BTN_CHEF_RACE_MAP");
}

}  // namespace EventChefRace
