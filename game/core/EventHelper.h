#pragma once

#include <string>
#include <vector>

#include "game/core/EventManager.h"

// Keeps the bus clean: marked listeners go now and then, those of destroyed components after each scene load.
class EventHelper : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override { TryCleanUp(); }
  void TryCleanUp();

  // --- Who hears what, for a debugger or a test. The game itself never asks.
  struct EventData {
    std::string Name;
    std::vector<Ref<Component>> ComponentWatchers;
    std::vector<std::string> OtherWatchers;  // their types
  };
  std::vector<EventData> Events;

  void Fill();                       // brings Events up to date
  static void CheckEventHandlers();  // the same into the log
  static void ClearEventHandlers();  // nobody hears anything any more; not for a listener to call
  static std::string TypeOf(const EventWatcher& watcher);  // "null" for none, and for one that is gone

 private:
  static void FillEvent(EventData& event, const HandlerBase& handler);
  void OnSceneLoaded();
  float cleanupTimer_ = 0;
};
