#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "engine/object/Guarded.h"

// Callbacks that are all called, in the order in which they were added. They may add, remove or raise again
// while they are called; one that throws does not keep the others from being called. Whose owner is gone need
// not be removed.
template <class... Args>
class Listeners {
 public:
  void Add(Action<Args...> action) {
    std::erase_if(actions_, [](const auto& old) { return old.IsOwnerGone(); });
    actions_.push_back(std::move(action));
  }
  void Remove(const Action<Args...>& action) { std::erase(actions_, action); }
  void Clear() { actions_.clear(); }
  bool IsEmpty() const { return actions_.empty(); }

  void operator()(Args... args) const {
    if (actions_.empty()) return;
    for (const auto& action : std::vector(actions_)) Guarded("listener", [&] { action(args...); });
  }

 private:
  std::vector<Action<Args...>> actions_;
};
