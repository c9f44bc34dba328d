#include "game/events/EventKeeper.h"

#include "game/core/TimeUtils.h"
#include "game/server/APIHandler.h"

void EventKeeper::Fetch() { Ask(EventOcean::API::APIGetCurrent(Type())); }

void EventKeeper::Ask(const Question& question) {
  if (!TimeUtils::useServerTime) return;
  APIHandler::Instance().Send(question, [this, number = ++asked_](const Question::Result& reply) {
    // Neither an answer to whoever played here before counts, nor one that a later one has overtaken.
    if (!reply.IsSucessRequest() || APIHandler::IsAnswerOld() || number < answered_) return;
    answered_ = number;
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
