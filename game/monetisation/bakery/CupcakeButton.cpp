/*
 * Keeps a map button in step with the bakery: asking for the seconds left also rewrites the stock
 * text, and the label at zero depends on whether a batch is ready and has room.
 */
#include "game/monetisation/bakery/CupcakeButton.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/monetisation/bakery/CupcakeBakeryManager.h"

COMPONENT(CupcakeButton);

int CupcakeButton::SecondsLeft() {
  txtQuantity->SetText(std::to_string(CupcakeBakeryManager::GetStock()) + "/" +
                       std::to_string(CupcakeBakeryManager::GetStep().maxCapacity));
  int seconds = CupcakeBakeryManager::GetTimeRemaining();
  if (seconds > 0) return seconds;
  txtTime->SetTerm(HasNews() ? "CupcakeBakery/ready" : "CupcakeBakery/title");
  return kEver;
}

bool CupcakeButton::HasNews() {
  // A finished batch is no news while the store is full.
  return CupcakeBakeryManager::GetTimeRemaining() < 1 && CupcakeBakeryManager::GetRoom() > 0;
}

void CupcakeButton::Open() {
  MapButton::Open();
  GameAnalytics::TrackEvent("ClickBtnCupcake");
}
