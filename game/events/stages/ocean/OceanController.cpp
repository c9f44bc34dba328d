/*
 * Opens, closes and times the event's popup, and runs the button on the map that leads to it.
 * OceanController starts the countdown and fires EventEnded when it runs out, which open mission
 * rows answer by redrawing. EventController asks for the event's data when there is none or the
 * run is over, and gathers the news of the missions, board, exchange and shop for its mark. The
 * time left comes from APIManager for both.
 */
#include "game/events/stages/ocean/OceanController.h"

#include "game/core/EventManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/events/stages/ocean/OceanShopManager.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace EventOcean {

COMPONENT(OceanController);
COMPONENT_AS(EventController, OceanButton);

using API::APIManager;

void OceanController::InitEvents() {
  btnInfo->AddListener({this, &OceanController::OnClickBtnInfo});
  // With no time left the text is set at once and no countdown starts, so EventEnded is not fired
  // from here. The info button has its listener by then and works after the end too.
  if (APIManager::GetEventTimeLeft() < 1) return timeLeft->txtTime->SetTerm("AmazingOcean/txt_finish");
  timeLeft->Begin(&APIManager::GetEventTimeLeft, {this, [this] {
                                                    timeLeft->txtTime->SetTerm("AmazingOcean/txt_finish");
                                                    EventManager::Fire(EventEnded{});
                                                  }});
}

void OceanController::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarEventOcean, false, true);
}

void OceanController::ClosePopup() {
  // A second tap during the closing would otherwise start the animation again.
  if (!root->activeSelf()) return;  // it is closing
  OnHideAnimation();
  // What was claimed or spent inside may have changed whether the map button has news.
  MapButton::RefreshAll();
}

void OceanController::OnClickBtnInfo() { uiInfo->Open(); }
void OceanController::ShowLastTimePopup() { uiShowLastTime->Open(); }

void OceanController::Tip(const Node& button, const std::string& term) {
  constexpr float kAbove = 0.8f;
  // Callers need not check for the popup: without one there is no place to show a tip, and the
  // call does nothing.
  if (Instance())
    TipText::Create2(Instance()->tipTextPos.Get(), button.WorldPosition() + Vec3{0, kAbove, 0},
                     TipDirection::Up, term);
}

void EventController::OnCreate() {
  SingletonOnce::OnCreate();
  // The next run, for a game that stays open; but first the player gets what is left of the old one.
  bool isOver = APIManager::GetTimeShowEvent() < 1 && OceanManager::HasResetEventData();
  if (!APIManager::GetCurrentEvent() || isOver) APIManager::GetEventData();
}
// The same flag lets MissionManager count scores, so the button appears when missions can begin to
// fill.
bool EventController::CanShow() { return DataManager::Get().ocean.FirstTimeShow() == 1; }
int EventController::SecondsLeft() { return APIManager::GetEventTimeLeft(); }
bool EventController::HasNews() {
  // One of the four is enough. Shells alone are no news once all tiles are open, as CanFlip also
  // asks for a closed one.
  return MissionTab::MissionManager::HasUnclaimedMission() || GameTab::GameBoardManager::CanFlip() ||
         ExchangeTab::ExchangeManager::HasEnoughFishCards() ||
         ShopTab::ShopManager::CanShowFakeNotification();
}
void EventController::Open() {
  Popups::Open<OceanController>();
  GameAnalytics::TrackEvent("OCEAN_CLICK_BTN_MAP");
}

}  // namespace EventOcean
