#pragma once

#include <memory>
#include <string>

#include "game/events/EventRequests.h"

// Knows when a timed event runs, and sees to it that saved progress belongs to one run. Each event has one,
// which says where that progress is:
//
//   class OceanKeeper : public EventKeeper {
//     std::string Type() const override { return "ocean"; }
//     int SavedRun() const override { return DataManager::Get().ocean.GetInt("event_id"); }
//     void BeginRun(int id) override {
//       DataManager::Get().ocean.ClearIntValues();
//       DataManager::Get().ocean.SetInt("event_id", id);
//     }
//     void OnAccepted() override { MapButton::RefreshAll(); }
//   };
//   static OceanKeeper keeper;
//   OF_PLAYER([] { keeper.Forget(); });
class EventKeeper {
 public:
  virtual ~EventKeeper() = default;

  // Asks the server, once its clock is known. A failure changes nothing.
  void Fetch();
  // What the server has said; none when no run is shown. One that cannot be read, or is older than the saved
  // one, leaves no time to play, and erases nothing. Nor does "none" while the saved one is still to go on.
  void Accept(std::shared_ptr<const EventWindow> window);
  // Until the next answer nothing is known, not even that a run is over: the account is another one, say.
  void Forget() {
    window_ = nullptr;
    hasFetched_ = false;
  }

  const EventWindow* Current() const { return window_.get(); }
  bool HasFetched() const { return hasFetched_; }
  // 0 or less when it is over, or when there is none.
  int SecondsToPlay() const;
  int SecondsToShow() const;

 protected:
  using Question = APIRequest<APIGetCurrentResult>;

  void Ask(const Question& question);
  virtual const std::string& EndOfShow(const EventWindow& window) const { return window.time_show_to; }
  virtual std::string Type() const = 0;  // its name at the server
  virtual int SavedRun() const = 0;      // whose progress is saved; 0: none
  // Forget the old run's progress, and save this one's id. What was earned and not taken goes to EndedGifts.
  virtual void BeginRun(int id) = 0;
  virtual void ContinueRun() {}  // the saved one is still shown
  virtual void EndRun() {}       // told about a run that is no longer shown
  virtual void OnAccepted() {}   // after any of these, and when there is no event: the map's button

  int SecondsOfSavedRun() const;  // to play; negative since its end, 0 when that isn't known

 private:
  bool CanBeRead(const EventWindow& window) const;
  bool IsOlder(const EventWindow& window) const;
  void FollowRun();
  void NoteTimes() const;
  std::string StartKey() const { return "run_from_" + Type(); }  // of the saved run
  std::string EndKey() const { return "run_to_" + Type(); }

  std::shared_ptr<const EventWindow> window_;
  bool hasFetched_ = false;
  int asked_ = 0, answered_ = 0;  // the last question, and the last that has its answer
};
