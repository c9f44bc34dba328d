#include "engine/object/Component.h"

#include <map>

#include "engine/object/World.h"

const std::string& Component::name() const { return node_->name; }

void Component::SetEnabled(bool enabled) {
  if (enabled == enabled_) return;
  enabled_ = enabled;
  World::changed = true;
  if (enabled)
    World::Run(*this);
  else
    World::Halt(*this);
}

static std::map<std::string_view, const ComponentType*>& Types() {
  static std::map<std::string_view, const ComponentType*> types;
  return types;
}

void ComponentRegistry::Add(const ComponentType& type) { Types()[type.name] = &type; }

const ComponentType* ComponentRegistry::Find(std::string_view name) {
  auto found = Types().find(name);
  return found == Types().end() ? nullptr : found->second;
}
