#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/events/EventKeeper.h"

class DataItemBase;
struct EventHearts;

// What one tour has of its own.
struct TourRules {
  const char* request;  // that asks for its run
  const char* title;    // the term of its name
  const EventHearts& hearts;
  std::vector<GameRewardItem> (*unclaimed)();  // gifts that were reached
  void (*forget)();                            // what it keeps beside the saved progress
  void (*go)();                                // comes with each answer that says that it runs
};

// Knows when a tour runs. Its progress is an item of its own, which is emptied once its run is over; what the
// player has not taken by then comes in a gift box.
class TourKeeper : public EventKeeper {
 public:
  static constexpr const char* kRun = "event_id";

  explicit TourKeeper(const TourRules& rules) : rules_(rules) {}

  void Fetch();

 protected:
  const std::string& EndOfShow(const EventWindow& window) const override { return window.time_to; }
  std::string Type() const override { return rules_.request; }
  int SavedRun() const override;
  void BeginRun(int id) override;
  void ContinueRun() override { rules_.go(); }
  void EndRun() override;
  void OnAccepted() override;

 private:
  DataItemBase& Saved() const;
  GameRewardItem UnlimitedLivesLeft() const;

  TourRules rules_;
};
