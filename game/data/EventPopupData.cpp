/*
 * Reads a popup's conditions from their JSON when they are first asked for, and measures its end
 * moments against the server's clock.
 */
#include "game/data/EventPopupData.h"

#include "engine/data/Log.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/JsonUtils.h"
#include "game/core/TimeUtils.h"

const EventPopupDataParams* EventPopupData::GetParams() const {
  // A successful reading is kept, so a later change of show_condition goes unnoticed. A failed one
  // is tried and logged again at each call.
  if (!evtPopupParams_ && !show_condition.empty()) try {
      evtPopupParams_ = JsonUtils::DeserializeObject<EventPopupDataParams>(show_condition);
    } catch (const std::exception& error) {
      Log::Error(std::string("GetParams : ") + error.what());
    }
  return evtPopupParams_ ? &*evtPopupParams_ : nullptr;
}

static double SecondsUntil(const std::string& moment) {
  DateTime end;
  if (!DateTimeUtils::TryParseExact(moment, end)) return -1;
  // The difference is in milliseconds: 2500 left gives 2.5. A past moment gives a negative number,
  // not necessarily -1.
  return static_cast<double>(end - TimeUtils::GetStableServerTime()) / 1000;
}

double EventPopupData::GetTimeShowToRemaining() const {
  return GetParams() ? SecondsUntil(GetParams()->time_show_to) : -1;
}
double EventPopupData::GetTimeCountDownRemaining() const {
  return GetParams() ? SecondsUntil(GetParams()->count_down) : -1;
}
