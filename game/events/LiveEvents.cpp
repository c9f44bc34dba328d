/*
 * Keeps a list of functions, and calls them in the order they were added.
 */
#include "game/events/LiveEvents.h"

#include <vector>

#include "engine/object/Guarded.h"

// Made on first use, since LIVE_EVENT adds to it while other source files' statics are still being
// set up.
static std::vector<void (*)()>& Asked() {
  static std::vector<void (*)()> asked;
  return asked;
}

bool LiveEvents::Add(void (*ask)()) {
  Asked().push_back(ask);
  return true;
}

void LiveEvents::AskAll() {
  for (auto ask : Asked()) Guarded("live event", ask);
}
