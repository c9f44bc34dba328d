/*
 * Switches single components on and off, and keeps the table by which a tag leads to a component
 * type. COMPONENT fills that table through static initialisers, and Find answers null for a tag
 * that nobody registered.
 */
#include "engine/object/Component.h"

#include <fmt/format.h>

#include <cstdlib>
#include <map>

#include "engine/data/Names.h"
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

namespace {

struct Registered {
  const ComponentType* type;
  const char* file;
  int line;
};
// Built on first use, because registrations run from static initialisers in several source files,
// whose order is not fixed; a plain global might not exist yet.
std::map<std::string, Registered, std::less<>>& Types() {
  static std::map<std::string, Registered, std::less<>> types;
  return types;
}

}  // namespace

void ComponentRegistry::Add(const ComponentType& type, const char* file, int line) {
  std::string tag = type.name;
  ReplaceAll(tag, "::", ".");
  auto [first, isNew] = Types().try_emplace(tag, Registered{&type, file, line});
  if (isNew) return;
  fmt::print(stderr, "{}:{}: a component named {} is already registered at {}:{}\n", file, line, tag,
             first->second.file, first->second.line);
  std::_Exit(1);
}

const ComponentType* ComponentRegistry::Find(std::string_view tag) {
  auto found = Types().find(tag);
  return found == Types().end() ? nullptr : found->second.type;
}
