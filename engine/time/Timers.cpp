#include "engine/time/Timers.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/object/Guarded.h"
#include "engine/time/Time.h"

namespace {

struct Timer {
  Action<> action;
  double due;
  float every;
  int64_t startedIn;  // the frame; even a wait of 0 seconds lasts until the next
};
std::vector<Timer> timers;

}  // namespace

void Timers::Start(Action<> action, float seconds, float every) {
  timers.push_back({std::move(action), Time::Now() + seconds, every, Time::FrameCount()});
}
void Timers::Cancel(const Action<>& action) {
  for (Timer& timer : timers)
    if (timer.action == action) timer.action = nullptr;
}
bool Timers::IsPending(const Action<>& action) {
  return std::any_of(timers.begin(), timers.end(),
                     [&](const Timer& timer) { return timer.action == action; });
}

void Timers::Step() {
  if (timers.empty()) return;
  // Calls may start and cancel timers, so each is settled before it is called, and cancelled ones leave a
  // hole.
  for (size_t i = 0, count = timers.size(); i < count; ++i) {
    if (!timers[i].action || timers[i].due > Time::Now() + 1e-6 || timers[i].startedIn == Time::FrameCount())
      continue;
    Action<> action = timers[i].action;
    if (timers[i].every > 0)
      timers[i].due = std::max(timers[i].due + timers[i].every, Time::Now());
    else
      timers[i].action = nullptr;
    Guarded("timer", [&] { action(); });
  }
  std::erase_if(timers, [](const Timer& timer) { return !timer.action; });
}

void Timers::Clear() { timers.clear(); }
