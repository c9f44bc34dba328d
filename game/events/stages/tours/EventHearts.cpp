/*
 * Describes the hearts of two events, the world tour and the tulip event, by filling one constant
 * for each with callbacks, amounts and names. The functions below read nothing about an event but
 * its constant, so both follow the same path: Minus takes a heart, Offer opens the shop or says
 * that the event is over, and ForSale tells the refill popup what to sell. Prices, amounts and
 * times are held as functions, so they are read anew at each call and not when the constants are
 * built.
 */
#include "game/events/stages/tours/EventHearts.h"

#include "game/data/DataHeartEvent.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/events/stages/tours/TourLevel.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

const EventHearts EventWT::kHearts{.grows = kTourHearts,
                                   .mode = LevelModeType::WorldTour,
                                   .secondsToPlay = &EventWT::EventManagers::GetTimeRemainEvent,
                                   .hasLevel = &EventWT::EventManagers::HasLevel,
                                   .price = [] { return TableGlobal::Get().heartCost; },
                                   .perPurchase = [] { return TableGlobal::Get().heartBuyNum; },
                                   .perVideo = [] { return TableGlobal::Get().heartRewardVideoNum; },
                                   .run = &EventWT::EventManagers::GetRunId,
                                   .video = "HEART_WATCH_WT",
                                   .changeType = "BUY_HEART_WORLD_TOUR",
                                   .popup = UIConstants::UIBuyHeartWT};

const EventHearts EventTulip::kHearts{.grows = kTulipHearts,
                                      .mode = LevelModeType::Tulip,
                                      .secondsToPlay = &EventTulip::APIManager::GetTimeRemainEvent,
                                      .hasLevel = &EventTulip::APIManager::HasLevel,
                                      .price = [] { return TableGlobal::Get().heartCostTulip; },
                                      .perPurchase = [] { return TableGlobal::Get().heartBuyNumTulip; },
                                      .perVideo = [] { return TableGlobal::Get().heartRewardVideoNumTulip; },
                                      .run = &EventTulip::APIManager::GetRunId,
                                      .video = "HEART_WATCH_TULIP",
                                      .changeType = "BUY_HEART_TULIP",
                                      .popup = UIConstants::UIBuyHeartTulip};

// The tests stop at the first that fails, so Take is reached only while the event runs, in its own
// mode and in the run that the level belongs to. Otherwise the count is left alone and the result
// is false.
bool EventHearts::Minus() const {
  return !IsOver() && GamePlayManager::currentMode == mode && TourLevel::IsOfThisRun() && grows.Take();
}

void EventHearts::Offer() const {
  if (IsOver()) return UIUtils::ShowTipPopup({.message = "AmazingOcean/event_finish"}, 1.5f);
  PopupManager::Instance().OpenPopup(popup);
}

// The price and amounts are fixed when the offer is built, but give asks AreOfUse again when the
// goods arrive: if the event has ended by then, the hearts go to the ordinary ones. It captures
// this, so the Refill must not outlive its EventHearts; the two constants above last as long as
// the program.
Refill EventHearts::ForSale() const {
  return {.grows = grows,
          // The video may have outlasted the event.
          .give = [this](int num) { AreOfUse() ? grows.Add(num) : HeartManager::AddHeart(num); },
          .price = price(),
          .perPurchase = AreOfUse() ? perPurchase() : 0,
          .perVideo = AreOfUse() ? perVideo() : 0,
          .video = video,
          .about = {{"change_type", changeType}, {"event_id", run()}}};
}
