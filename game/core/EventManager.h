#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/object/Component.h"

// The object that subscribed, and whether it is one that can die: a component does, a plain manager does not.
struct EventWatcher {
  ObjectId id;
  std::string_view type;  // for EventHelper's lists, of one that is no component
  bool IsGone() const { return id.slot && !id.IsAlive(); }
};

// What is common to the listeners of every event type.
class HandlerBase {
 public:
  // For whoever hunts a listener: they tell the log what is amiss, and of every fire.
  static constexpr bool LogsEnabled = false, AllFireLogs = false;

  explicit HandlerBase(std::string_view name) : Name(name) {}
  virtual ~HandlerBase() = default;
  virtual void CleanUp() {}
  virtual bool FixWatchers() { return false; }
  const std::vector<EventWatcher>& Watchers() const { return _watchers; }

  const std::string_view Name;  // of the event type

 protected:
  void LogSubscribedAgain(const EventWatcher& watcher) const;
  void LogNotSubscribed() const;
  void LogDestroyed(size_t count) const;
  void LogFired() const;

  std::vector<EventWatcher> _watchers;  // each belongs to the action at the same place
};

// The listeners of one event type, in the order in which they subscribed. Removal only marks: the list never
// shifts under a fire that walks it, unless a listener fires the same event again.
template <class T>
class Handler final : public HandlerBase {
 public:
  using Listener = Action<T>;

  // The one in the bus's table, which spares the search at every fire.
  static inline Handler* listed = nullptr;

  Handler() : HandlerBase(TypeName<T>()) {
    listed = this;
    actions_.reserve(kRoom);
    _watchers.reserve(kRoom);
    removed_.reserve(kRoom);
  }
  ~Handler() override { listed = nullptr; }

  void Subscribe(EventWatcher watcher, const Listener& action) {
    int marked = IndexOf(removed_, action);
    if (marked >= 0) removed_.erase(removed_.begin() + marked);
    if (IndexOf(actions_, action) < 0) {
      actions_.push_back(action);
      _watchers.push_back(watcher);
    } else if (LogsEnabled && marked < 0) {
      LogSubscribedAgain(watcher);
    }
  }

  void Unsubscribe(const Listener& action) {
    if (IndexOf(actions_, action) >= 0)
      removed_.push_back(action);
    else if (LogsEnabled)
      LogNotSubscribed();
  }

  void Fire(const T& payload) {
    // The length is read anew at each step: who subscribes during the fire is still reached by it.
    for (size_t i = 0; i < actions_.size(); ++i) {
      const Listener& action = actions_[i];
      if (_watchers[i].IsGone() || (!removed_.empty() && IndexOf(removed_, action) >= 0)) [[unlikely]]
        continue;
      if (action.Owner() == _watchers[i].id) [[likely]]
        action.CallUnchecked(payload);  // its owner has just been found alive
      else
        action(payload);
    }
    if (!removed_.empty()) [[unlikely]]
      CleanUp();
    if constexpr (AllFireLogs) LogFired();
  }

  void CleanUp() override {
    if (removed_.empty()) return;
    for (const Listener& action : removed_) {
      int index = IndexOf(actions_, action);
      if (index < 0) continue;
      actions_.erase(actions_.begin() + index);
      _watchers.erase(_watchers.begin() + index);
    }
    removed_.clear();
  }

  // Drops the listeners whose component has been destroyed; true if there was none.
  bool FixWatchers() override {
    CleanUp();
    for (size_t i = 0; i < _watchers.size(); ++i)
      if (_watchers[i].IsGone()) removed_.push_back(actions_[i]);
    bool clean = removed_.empty();
    if (LogsEnabled && !clean) LogDestroyed(removed_.size());
    CleanUp();
    return clean;
  }

 private:
  static constexpr size_t kRoom = 100;

  static int IndexOf(const std::vector<Listener>& list, const Listener& action) {
    for (size_t i = 0; i < list.size(); ++i)
      if (list[i] == action) return static_cast<int>(i);
    return -1;
  }

  std::vector<Listener> actions_, removed_;
};

// The event bus: carries small records between parts of the game that do not know each other.
//
//   EventManager::Subscribe(this, &UITopBar::OnCoinChange);     // void OnCoinChange(CoinChangeEvent event)
//   EventManager::Fire(CoinChangeEvent{region, oldValue, newValue});
//   EventManager::Unsubscribe(this, &UITopBar::OnCoinChange);
class EventManager {
 public:
  static constexpr float CleanUpInterval = 10;

  static EventManager& Instance() { return _instance ? *_instance : Create(); }

  template <class T>
  static void Subscribe(const Component* watcher, const Action<T>& action) {
    Instance().template GetHandler<T>().Subscribe({IdOf(watcher), {}}, action);
  }
  template <class Target, class Owner, class T>
  static void Subscribe(Target* watcher, void (Owner::*method)(T)) {
    using Event = std::remove_cvref_t<T>;
    ObjectId id;
    if constexpr (std::is_base_of_v<Object, Target>) id = watcher->Id();
    Instance().template GetHandler<Event>().Subscribe({id, TypeName<Target>()},
                                                      Action<Event>(watcher, method));
  }
  template <class T>
  static void Unsubscribe(const Action<T>& action) {
    if (Handler<T>::listed) Handler<T>::listed->Unsubscribe(action);
  }
  template <class Target, class Owner, class T>
  static void Unsubscribe(Target* target, void (Owner::*method)(T)) {
    using Event = std::remove_cvref_t<T>;
    Unsubscribe<Event>(Action<Event>(target, method));
  }
  template <class T>
  static void Fire(const T& payload) {
    Instance().template GetHandler<T>().Fire(payload);
  }

  void CleanUp();
  void CheckHandlersOnLoad();
  static bool Exists() { return _instance != nullptr; }
  std::vector<std::unique_ptr<HandlerBase>>& Handlers() { return handlers_; }

 private:
  static EventManager& Create();

  template <class T>
  Handler<T>& GetHandler() {
    if (!Handler<T>::listed) [[unlikely]]
      handlers_.push_back(std::make_unique<Handler<T>>());
    return *Handler<T>::listed;
  }

  std::vector<std::unique_ptr<HandlerBase>> handlers_;
  static inline EventManager* _instance = nullptr;
};
