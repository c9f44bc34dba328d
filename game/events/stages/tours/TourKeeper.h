#pragma once

#include "game/data/DataItemBase.h"
#include "game/events/EventKeeper.h"

// Knows when a tour runs. Its progress is an item of its own, which is emptied once its run is over.
class TourKeeper : public EventKeeper {
 public:
  static constexpr const char* kRun = "event_id";

  // `go` comes with each answer that says that it runs.
  TourKeeper(const char* request, ObjectDictItem& (*saved)(), void (*forget)(), void (*go)())
      : request_(request), saved_(saved), forget_(forget), go_(go) {}

  void Fetch();

 protected:
  const std::string& EndOfShow(const EventWindow& window) const override { return window.time_to; }
  std::string Type() const override { return request_; }
  int SavedRun() const override { return saved_().GetInt(kRun); }
  void BeginRun(int id) override;
  void ContinueRun() override { go_(); }
  void EndRun() override;
  void OnAccepted() override;

 private:
  const char* request_;
  ObjectDictItem& (*saved_)();
  void (*forget_)();
  void (*go_)();
};
