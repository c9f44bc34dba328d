#include "game/core/EventManager.h"

#include "engine/data/Log.h"
#include "engine/object/Scenes.h"
#include "game/core/EventHelper.h"

void HandlerBase::LogSubscribedAgain(const EventWatcher& watcher) const {
  Log::Warning(EventHelper::TypeOf(watcher) + " tries to subscribe to " + std::string(Name) + " again.");
}
void HandlerBase::LogNotSubscribed() const {
  Log::Warning("Trying to unsubscribe action " + std::string(Name) + " without watcher.");
}
void HandlerBase::LogDestroyed(size_t count) const {
  Log::Warning(std::to_string(count) + " destroyed scripts subscribed to event " + std::string(Name) + ".");
}
void HandlerBase::LogFired() const {
  Log::Info("[" + std::string(Name) + "] fired (Listeners: " + std::to_string(_watchers.size()) + ")");
}

EventManager& EventManager::Create() {
  _instance = new EventManager();
  _instance->handlers_.reserve(200);
  Node::Create("[EventHelper]", &World::PersistentRoot())->AddComponent<EventHelper>();
  return *_instance;
}

void EventManager::CleanUp() {
  for (size_t i = 0; i < handlers_.size(); ++i) handlers_[i]->CleanUp();
}

void EventManager::CheckHandlersOnLoad() {
  for (size_t i = 0; i < handlers_.size(); ++i) handlers_[i]->FixWatchers();
}
