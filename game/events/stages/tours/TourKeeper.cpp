#include "game/events/stages/tours/TourKeeper.h"

#include "game/core/TimeUtils.h"
#include "game/map/MapButton.h"
#include "game/server/APIHandler.h"

using EventOcean::API::APIGetCurrentResult;

struct APIGetTour : APIRequest<APIGetCurrentResult> {
  explicit APIGetTour(const std::string& path)
      : APIRequest(path, {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}}, Asker::Unnamed) {}
};

void TourKeeper::Ask() {
  if (!TimeUtils::useServerTime) return;
  APIHandler::Instance().Send(APIGetTour(request_), [this](const APIGetCurrentResult& reply) {
    if (!reply.IsSucessRequest() || APIHandler::IsAnswerOld()) return;
    auto window = reply.payload;
    if (window) window->time_show_to = window->time_to;  // it is not shown any longer than it is played
    Accept(window);
  });
}

void TourKeeper::BeginRun(int id) {
  EndRun();
  saved_().SetInt(kRun, id);
  go_();
}

void TourKeeper::EndRun() {
  if (SavedRun() == 0) return;
  forget_();
  saved_().ClearObjectValues();
}

void TourKeeper::OnAccepted() {
  if (!Current()) EndRun();
  MapButton::RefreshAll();
}
