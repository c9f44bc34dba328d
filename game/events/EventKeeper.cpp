#include "game/events/EventKeeper.h"

#include "game/core/TimeUtils.h"
#include "game/server/APIHandler.h"

void EventKeeper::Fetch() {
  if (!TimeUtils::useServerTime) return;
  APIHandler::Instance().Send(EventOcean::API::APIGetCurrent(Type()),
                              [this](const EventOcean::API::APIGetCurrentResult& reply) {
                                // An answer to whoever played here before does not count.
                                if (reply.IsSucessRequest() && !APIHandler::IsAnswerOld())
                                  Accept(reply.payload);
                              });
}

void EventKeeper::Accept(std::shared_ptr<const Window> window) {
  hasFetched_ = true;
  window_ = std::move(window);
  if (window_ && window_->id != 0) {
    if (SecondsToShow() < 1)
      EndRun();
    else if (SavedRun() != window_->id)
      BeginRun(window_->id);
    else
      ContinueRun();
  }
  OnAccepted();
}

int EventKeeper::SecondsToPlay() const { return window_ ? TimeUtils::SecondsUntil(window_->time_to) : 0; }
int EventKeeper::SecondsToShow() const {
  return window_ ? TimeUtils::SecondsUntil(window_->time_show_to) : 0;
}
