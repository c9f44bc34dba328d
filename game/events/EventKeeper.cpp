#include "game/events/EventKeeper.h"

#include "game/core/TimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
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

// Then the server's clock is behind. A saved run that is still to come, by the device's clock too, began
// while it was ahead.
bool EventKeeper::IsOlder(const EventWindow& window) const {
  std::string start = DataManager::Get().common.GetString(StartKey());
  return SavedRun() != 0 && SavedRun() != window.id && window.time_from < start &&
         start <= DateTime::UtcNow().ToString();
}

int EventKeeper::SecondsOfSavedRun() const {
  return SavedRun() ? TimeUtils::SecondsUntil(DataManager::Get().common.GetString(EndKey())) : 0;
}

void EventKeeper::NoteTimes() const {
  if (SavedRun() != window_->id) return;
  auto note = [](const std::string& key, const std::string& time) {
    DataCommon& saved = DataManager::Get().common;
    if (saved.GetString(key) != time) saved.SetString(key, time);
  };
  note(StartKey(), window_->time_from);
  note(EndKey(), window_->time_to);
}

void EventKeeper::Accept(std::shared_ptr<const EventWindow> window) {
  // A server that knows of no run while the saved one goes on has lost it, and may find it again.
  if (window ? !CanBeRead(*window) || IsOlder(*window) : SecondsOfSavedRun() > 0) return Forget();
  hasFetched_ = true;
  window_ = std::move(window);
  // A run begins and ends by itself, on each of the player's devices.
  DataSyncUtils::WithoutWin([this] { FollowRun(); });
}

void EventKeeper::FollowRun() {
  if (window_) {
    NoteTimes();
    if (SecondsToShow() < 1)
      EndRun();
    else if (SavedRun() != window_->id)
      BeginRun(window_->id);
    else
      ContinueRun();
    NoteTimes();  // of one that has just begun
  }
  OwedGoods::HandOver();
  OnAccepted();
}

int EventKeeper::SecondsToPlay() const { return window_ ? TimeUtils::SecondsUntil(window_->time_to) : 0; }
int EventKeeper::SecondsToShow() const { return window_ ? TimeUtils::SecondsUntil(EndOfShow(*window_)) : 0; }
