#pragma once

#include <map>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/EventPopupData.h"

// The map's button to an event popup: its file is downloaded too. It goes when the time is over.
class EventPopupMapButton : public Component {
 public:
  OptionalRef<Text> txtTime;

  void Init(const EventPopupData& popup);
  FIELDS(EventPopupMapButton, txtTime)

 private:
  void UpdateTimerText();
  void OnClickButton();
  EventPopupData data_;
};

// Puts the buttons of the server's popups among those of the map, at one of its sides.
class EventPopupButtons : public SingletonOnce<EventPopupButtons> {
 public:
  Ref<Node> left, right;

  void OnStart() override;
  void Refresh();
  FIELDS(EventPopupButtons, left, right)

 private:
  void Add(const EventPopupData& popup, const Node& found);
  void OnBought(const EventPopupBuyEvent& bought);

  std::map<int, Ref<Node>> buttons_;  // none while one is being loaded
};
