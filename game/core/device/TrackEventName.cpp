/*
 * Turns an enum value into its spelling, using it as the index into a table of strings.
 */
#include "game/core/device/TrackEventName.h"

std::string ToText(TRACK_EVENT_NAME name) {
#define TRACK_EVENT_TEXT(name) #name,
  static constexpr const char* kNames[] = {TRACK_EVENT_NAMES(TRACK_EVENT_TEXT)};
#undef TRACK_EVENT_TEXT
  return kNames[static_cast<int>(name)];
}
