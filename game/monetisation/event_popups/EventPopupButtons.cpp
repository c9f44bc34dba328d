/*
 * Puts the buttons of event popups on the map and takes them away again. A repeated Refresh asks
 * the manager which popups may show a button and loads the bundle of each new one, and Add places
 * the node that was found. The buttons_ map, shared by these steps, keeps a popup from being
 * loaded twice. A purchase event destroys the button, and a countdown hides it when the time is
 * up.
 */
#include "game/monetisation/event_popups/EventPopupButtons.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/map/MapButton.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/ui/UIUtils.h"

COMPONENT(EventPopupMapButton);
COMPONENT(EventPopupButtons);

void EventPopupMapButton::Init(const EventPopupData& popup) {
  data_ = popup;
  Present(GetComponent<Button>()).AddListener({this, &EventPopupMapButton::OnClickButton});
  if (!popup.GetParams()->count_down.empty())
    TimerExtensions::InvokeRepeatingSafe(this, {this, &EventPopupMapButton::UpdateTimerText}, 0, 1);
}

void EventPopupMapButton::UpdateTimerText() {
  double seconds = data_.GetTimeCountDownRemaining();
  // The text is optional; the button hides at zero with or without it.
  if (txtTime) txtTime->SetText(GameUtils::GetTimeStringByTimeSpan(seconds));
  node().SetActive(seconds > 0);
}

void EventPopupMapButton::OnClickButton() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  EventPopupManager::Open(data_);
  GameAnalytics::TrackEvent("evt_popup_show", {{"event_id", data_.id}});
}

void EventPopupButtons::OnStart() {
  EventManager::Subscribe(this, &EventPopupButtons::OnBought);
  // A list, or a file, may arrive at any time.
  TimerExtensions::InvokeRepeatingSafe(this, {this, &EventPopupButtons::Refresh}, 1, 2);
}

void EventPopupButtons::Refresh() {
  for (const EventPopupData& popup : EventPopupManager::Instance().GetListCanShowButton()) {
    // The null entry marks the load as begun: emplace fails for an id that is already there, so
    // later rounds pass over it.
    if (!buttons_.emplace(popup.id, nullptr).second) continue;
    EventPopupManager::Instance().LoadButtonBundle(popup, {this, [=, this](const Node* found) {
                                                             if (found) Add(popup, *found);
                                                           }});
  }
}

void EventPopupButtons::Add(const EventPopupData& popup, const Node& found) {
  bool isLeft = popup.GetParams()->button_align == 1;
  Node* button = World::Instantiate(found, isLeft ? left.Get() : right.Get());
  if (popup.GetParams()->button_position == 1)  // the first of the offers
    button->SetSiblingIndex(
        static_cast<int>(std::ranges::count_if(button->parent()->children(), MapButton::IsPlayed)));
  buttons_[popup.id] = button;
  if (auto* component = button->GetComponent<EventPopupMapButton>()) component->Init(popup);
}

void EventPopupButtons::OnBought(const EventPopupBuyEvent& bought) {
  auto found = buttons_.find(bought.id);
  // The entry is null until a button has been placed. It stays in the map after the button is
  // destroyed, so Refresh does not load it again.
  if (found != buttons_.end() && found->second) World::Destroy(found->second.Get());
}
