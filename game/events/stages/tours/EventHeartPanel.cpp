/*
 * Keeps an event's heart display up to date with a one-second timer, and closes the sale popup
 * once its event is over. Begin binds the panel to one event's hearts; after that the timer and
 * three kinds of heart events drive it. The timer stops itself when the hearts are full, and the
 * next event starts it again.
 */
#include "game/events/stages/tours/EventHeartPanel.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/GameUtils.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(EventHeartPanel);
COMPONENT(UIBuyHeartWT);
COMPONENT(UIBuyHeartTulip);

void EventHeartPanel::Begin(const EventHearts& hearts) {
  hearts_ = &hearts;
  btnAddHeart->AddListener([&hearts] { hearts.Offer(); });
  EventManager::Subscribe(this, &EventHeartPanel::OnChange);
  EventManager::Subscribe(this, &EventHeartPanel::OnTourUnlimited);
  EventManager::Subscribe(this, &EventHeartPanel::OnTulipUnlimited);
  UpdateHeartUiLoop();
}

void EventHeartPanel::UpdateHeartUiLoop() {
  // A timer already running picks up the change at its next tick, so a second one is not started.
  if (ticking_.IsAlive()) return;
  ticking_ = Tween::Delay(this, 1).SetLoops(-1).UseRealTime().OnLoop({this, &EventHeartPanel::UpdateHeartUi});
  // Must follow the assignment: with full hearts this call kills the timer just made, which would
  // otherwise go on ticking.
  UpdateHeartUi();
}

void EventHeartPanel::UpdateHeartUi() {
  int unlimited = hearts_->grows.UnlimitedSeconds();
  bool isUnlimited = unlimited > 0, isFull = hearts_->grows.IsFull();
  heartUnlimit->SetActive(isUnlimited);
  heartNormal->SetActive(!isUnlimited);
  txtHeart->node().SetActive(!isUnlimited);
  txtHeart->SetText(std::to_string(hearts_->grows.count()));
  btnAddHeart->node().SetActive(!isUnlimited && !isFull && hearts_->AreOfUse());
  // The order decides which text wins: the event's end, then unlimited time, then the wait for the
  // next heart, then full.
  if (hearts_->IsOver()) return txtTimeHeart->SetTerm("event_over");
  if (isUnlimited) return txtTimeHeart->SetText(GameUtils::GetTimeStringFormat(unlimited));
  if (!isFull)
    return txtTimeHeart->SetText(
        GameUtils::GetTimeString("%mm:%ss", std::max(hearts_->grows.SecondsLeft(), 0)));
  txtTimeHeart->SetTerm("heart_full");
  // Nothing counts down any more. Unlimited time returns earlier and so keeps the timer, even with
  // full hearts.
  ticking_.Kill();
}

void UIBuyHeartEvent::OnShow() {
  RefillPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, true);
}

void UIBuyHeartEvent::ShowState() { Hearts().IsOver() ? OnClickBtnClose() : RefillPopup::ShowState(); }
