#pragma once

#include "game/data/DataLoginUtils.h"
#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"

// When a timed event runs, as the game server tells it.
struct EventWindow {
  int id = 0;                                // of this run
  std::string time_from, time_to;            // while it is played
  std::string time_show_from, time_show_to;  // while it is shown
  FIELDS(EventWindow, id, time_from, time_to, time_show_from, time_show_to)
};

struct APIGetCurrentResult : RecordReply<EventWindow> {
 protected:
  // A "true" would be read as run 1, which is another one than the saved.
  void ReadPayload() override {
    const Json* id = data.Find("id");
    if (id && !id->IsBool()) RecordReply::ReadPayload();
  }
};
struct APIGetCurrent : APIRequest<APIGetCurrentResult> {
  explicit APIGetCurrent(const std::string& type)
      : APIRequest("event/get_current_with_type",
                   {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}, {"event_type", type}},
                   Asker::Unnamed) {}
};
