/*
 * Declares the heart display of an event screen and the popups that sell hearts, both built on
 * EventHearts so that one code serves several events. The panel is given its hearts through Begin,
 * while a sale popup names them by overriding Hearts(). The base popup derives the offer and the
 * check for the event's end from that one override.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/RaceEvents.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// How many hearts an event has left, in the event's screen, and the way to more.
class EventHeartPanel : public Component {
 public:
  Ref<Node> heartNormal, heartUnlimit;
  Ref<Text> txtHeart, txtTimeHeart;
  Ref<Button> btnAddHeart;

  // Call before anything else. The hearts are not copied, so they must outlive the panel and its
  // button.
  void Begin(const EventHearts& hearts);
  // Stops the timer with the panel; Begin or a heart event starts it again.
  void OnDisable() override { ticking_.Kill(); }

  FIELDS(EventHeartPanel, heartNormal, heartUnlimit, txtHeart, txtTimeHeart, btnAddHeart)

 private:
  void UpdateHeartUi();
  void UpdateHeartUiLoop();
  void OnChange(HeartChangeEvent) { UpdateHeartUiLoop(); }
  void OnTourUnlimited(EventWT::UnLimitHeartWTEvent) { UpdateHeartUiLoop(); }
  void OnTulipUnlimited(EventTulip::UnLimitHeartTulipEvent) { UpdateHeartUiLoop(); }

  // Not owned, and null until Begin, which sets it before it subscribes to the events that read
  // it.
  const EventHearts* hearts_ = nullptr;
  Tween ticking_;
};

// Sells an event's hearts, and closes with it.
class UIBuyHeartEvent : public RefillPopup {
 public:
  void OnShow() override;

 protected:
  // The only thing a further event's popup has to supply besides its Path.
  virtual const EventHearts& Hearts() const = 0;
  Refill GetRefill() const override { return Hearts().ForSale(); }
  void ShowState() override;
};

class UIBuyHeartWT : public UIBuyHeartEvent {
 public:
  static constexpr const char* Path = UIConstants::UIBuyHeartWT;

 protected:
  const EventHearts& Hearts() const override { return EventWT::kHearts; }
};
class UIBuyHeartTulip : public UIBuyHeartEvent {
 public:
  static constexpr const char* Path = UIConstants::UIBuyHeartTulip;

 protected:
  const EventHearts& Hearts() const override { return EventTulip::kHearts; }
};
