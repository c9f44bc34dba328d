/*
 * Carries a tour from one run to the next with the help of its TourRules. An accepted answer
 * without a current run closes the saved one, and a new run closes its predecessor before its own
 * id is stored.
 */
#include "game/events/stages/tours/TourKeeper.h"

#include <algorithm>

#include "game/data/DataItemBase.h"
#include "game/events/EndedGifts.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/map/MapButton.h"

struct APIGetTour : APIRequest<APIGetCurrentResult> {
  explicit APIGetTour(const std::string& path)
      : APIRequest(path, {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}}, Asker::Unnamed) {}
};

void TourKeeper::Fetch() { Ask(APIGetTour(rules_.request)); }

DataItemBase& TourKeeper::Saved() const { return *rules_.hearts.grows.saved(); }
int TourKeeper::SavedRun() const { return Saved().GetInt(kRun); }

void TourKeeper::BeginRun(int id) {
  EndRun();
  Saved().SetInt(kRun, id);
  rules_.go();
}

// Of the lives only the time without limit is made good: it is what packs and the pass bring.
GameRewardItem TourKeeper::UnlimitedLivesLeft() const {
  // Puts back the seconds that ran off after the end: with 300 left now and an end 300 seconds
  // ago, 600 are due.
  int sinceEnd = -std::min(0, SecondsOfSavedRun());
  bool hadNone = Saved().GetString(GrowsBack::TimeUnLimitKey).empty();
  // Without this test the time since the end would itself become a gift.
  int left = hadNone ? 0 : Sum(rules_.hearts.grows.UnlimitedSeconds(), sinceEnd);
  return {RewardType::InfiniteLives, std::clamp(left, 0, rules_.hearts.grows.longestUnlimited())};
}

void TourKeeper::EndRun() {
  if (SavedRun() == 0) return;
  // Gifts and lives are gathered before the progress they are read from is emptied. Id 0 means no
  // run, so nothing is kept twice.
  std::vector<GameRewardItem> due = rules_.unclaimed();
  due.push_back(UnlimitedLivesLeft());
  EndedGifts::Keep(rules_.title, due);
  rules_.forget();
  Saved().ClearObjectValues();
}

void TourKeeper::OnAccepted() {
  if (!Current()) EndRun();
  MapButton::RefreshAll();
}
