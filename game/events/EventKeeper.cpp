#include "game/events/EventKeeper.h"

#include "game/core/TimeUtils.h"
#include "game/events/OwedGoods.h"
#include "game/server/requests/APIHandler.h"

void EventKeeper::Fetch() { Ask(APIGetCurrent(Type())); }

static bool SaysThereIsNone(const Json& data) { return (data.IsMap() || data.IsList()) && data.Size() == 0; }

void EventKeeper::Ask(const Question& question) {
  if (!TimeUtils::useServerTime) return;
  APIHandler::Instance().Send(question, [this, number = ++asked_](const Question::Result& reply) {
    // One that a later one has overtaken does not count.
    if (!reply.IsSucessRequest() || number < answered_) return;
    answered_ = number;
    reply.payload || SaysThereIsNone(reply.data) ? Accept(reply.payload) : Forget();
  });
}

bool EventKeeper::CanBeRead(const EventWindow& window) const {
  return window.id > 0 && DateTime::Parse(window.time_to) && DateTime::Parse(EndOfShow(window));
}

void EventKeeper::Accept(std::shared_ptr<const EventWindow> window) {
  if (window && !CanBeRead(*window)) return Forget();
  hasFetched_ = true;
  window_ = std::move(window);
  if (window_) {
    if (SecondsToShow() < 1)
      EndRun();
    else if (SavedRun() != window_->id)
      BeginRun(window_->id);
    else
      ContinueRun();
  }
  OwedGoods::HandOver();
  OnAccepted();
}

int EventKeeper::SecondsToPlay() const { return window_ ? TimeUtils::SecondsUntil(window_->time_to) : 0; }
int EventKeeper::SecondsToShow() const { return window_ ? TimeUtils::SecondsUntil(EndOfShow(*window_)) : 0; }
