#include "game/core/EventHelper.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"

void EventHelper::OnEnable() { Scenes::onLoaded.Add({this, &EventHelper::OnSceneLoaded}); }
void EventHelper::OnDisable() { Scenes::onLoaded.Remove({this, &EventHelper::OnSceneLoaded}); }
void EventHelper::OnSceneLoaded() { EventManager::Instance().CheckHandlersOnLoad(); }

void EventHelper::TryCleanUp() {
  if (cleanupTimer_ > EventManager::CleanUpInterval) {
    EventManager::Instance().CleanUp();
    cleanupTimer_ = 0;
  } else {
    cleanupTimer_ += Time::Delta();
  }
}

static Component* ComponentOf(const EventWatcher& watcher) {
  return dynamic_cast<Component*>(watcher.id.Get());
}

std::string EventHelper::TypeOf(const EventWatcher& watcher) {
  if (Component* component = ComponentOf(watcher)) return component->type().name;
  return watcher.IsGone() || watcher.type.empty() ? "null" : std::string(watcher.type);
}

void EventHelper::Fill() {
  for (const auto& handler : EventManager::Instance().Handlers()) {
    auto event = std::ranges::find(Events, handler->Name, &EventData::Name);
    if (event == Events.end()) event = Events.insert(event, {std::string(handler->Name), {}, {}});
    FillEvent(*event, *handler);
  }
}

void EventHelper::FillEvent(EventData& event, const HandlerBase& handler) {
  event.ComponentWatchers.clear();
  event.OtherWatchers.clear();
  for (const EventWatcher& watcher : handler.Watchers()) {
    if (Component* component = ComponentOf(watcher))
      event.ComponentWatchers.push_back(component);
    else
      event.OtherWatchers.push_back(TypeOf(watcher));
  }
}

void EventHelper::CheckEventHandlers() {
  for (const auto& handler : EventManager::Instance().Handlers()) {
    if (handler->Watchers().empty()) continue;
    std::string name(handler->Name);
    Log::Info(name);
    for (const EventWatcher& watcher : handler->Watchers()) Log::Info(name + " => " + TypeOf(watcher));
  }
}

void EventHelper::ClearEventHandlers() { EventManager::Instance().Handlers().clear(); }
