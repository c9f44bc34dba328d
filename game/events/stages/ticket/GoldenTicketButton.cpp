/*
 * Puts the golden ticket on the map. The button keeps no state of its own: it asks
 * GoldenTicketManager and APIManager whether to show, how long the event lasts and whether gifts
 * wait, and it refreshes when a gift is claimed or the ticket is bought.
 */
#include "game/events/stages/ticket/GoldenTicketButton.h"

#include "game/core/EventManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/ticket/UIGoldenTicket.h"
#include "game/ui/popups/Popups.h"

namespace GoldenTicket {

COMPONENT(GoldenTicketButton);

void GoldenTicketButton::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &GoldenTicketButton::OnClaimed);
  EventManager::Subscribe(this, &GoldenTicketButton::OnBought);
  // Whoever leaves the game open for days meets the next event too.
  if (APIManager::GetTimeShowEvent() < 1) APIManager::GetEventData();
}

bool GoldenTicketButton::CanShow() { return GoldenTicketManager::CanShowEventIcon(); }
int GoldenTicketButton::SecondsLeft() { return APIManager::GetEventTimeLeft(); }
bool GoldenTicketButton::HasNews() { return GoldenTicketManager::CanShowNotification(); }
// Hands out the address of the manager's counter and not a copy, so a change made through it is a
// change of cachedScore itself.
int* GoldenTicketButton::NewScore() { return &GoldenTicketManager::cachedScore; }

void GoldenTicketButton::Open() {
  Popups::Open<UIGoldenTicket>();
  GameAnalytics::TrackEvent("GOLDEN_TICKET_CLICK_BTN_MAP");
}

}  // namespace GoldenTicket
