#include "game/core/EventManager.h"

#include "engine/object/Scenes.h"
#include "engine/time/Time.h"

EventManager& EventManager::Create() {
  _instance = new EventManager();
  _instance->_handlers.reserve(200);
  Node::Create("[EventHelper]", &World::PersistentRoot())->AddComponent<EventHelper>();
  return *_instance;
}

void EventManager::CleanUp() {
  for (size_t i = 0; i < _handlers.size(); ++i) _handlers[i]->CleanUp();
}

void EventManager::CheckHandlersOnLoad() {
  for (size_t i = 0; i < _handlers.size(); ++i) _handlers[i]->FixWatchers();
}

void EventHelper::OnEnable() { Scenes::onLoaded.Add({this, &EventHelper::OnSceneLoaded}); }
void EventHelper::OnDisable() { Scenes::onLoaded.Remove({this, &EventHelper::OnSceneLoaded}); }
void EventHelper::OnSceneLoaded() { EventManager::Instance().CheckHandlersOnLoad(); }

void EventHelper::TryCleanUp() {
  if (_cleanupTimer > EventManager::CleanUpInterval) {
    EventManager::Instance().CleanUp();
    _cleanupTimer = 0;
  } else {
    _cleanupTimer += Time::Delta();
  }
}
