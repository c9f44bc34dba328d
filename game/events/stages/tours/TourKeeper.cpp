#include "game/events/stages/tours/TourKeeper.h"

#include "game/map/MapButton.h"

struct APIGetTour : APIRequest<APIGetCurrentResult> {
  explicit APIGetTour(const std::string& path)
      : APIRequest(path, {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}}, Asker::Unnamed) {}
};

void TourKeeper::Fetch() { Ask(APIGetTour(request_)); }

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
