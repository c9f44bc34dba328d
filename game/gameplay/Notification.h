#pragma once

#include <vector>

#include "engine/object/World.h"

// A notice to any number of listeners. They add themselves when they are enabled and leave when they are disabled, also
// while it is being raised; who joins then hears the next one.
template <class... Args>
class Notification {
 public:
  template <class T, class Owner, class... Params>
  void Add(T* target, void (Owner::*method)(Params...)) {
    Action<Args...> action(target, method);
    if (std::find(listeners_.begin(), listeners_.end(), action) == listeners_.end()) listeners_.push_back(action);
  }
  template <class T, class Owner, class... Params>
  void Remove(T* target, void (Owner::*method)(Params...)) {
    std::erase(listeners_, Action<Args...>(target, method));
  }
  void operator()(Args... args) const {
    for (const Action<Args...>& listener : std::vector(listeners_))
      if (std::find(listeners_.begin(), listeners_.end(), listener) != listeners_.end())
        Guarded("level notice", [&] { listener(args...); });
  }

 private:
  std::vector<Action<Args...>> listeners_;
};
