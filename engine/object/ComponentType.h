#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "engine/data/Fields.h"
#include "engine/object/Component.h"

class Arranger;
class Graphic;
class Canvas;
class CanvasGroup;
class RectMask;
class Button;

// What the engine must know of a component class to make, copy and run it.
struct ComponentType {
  const char* name;
  Component* (*make)();
  const FieldTable* (*fields)();
  bool updates;
  bool isGraphic;                     // drawn
  Arranger* (*arranger)(Component&);  // for those that put others in place
  bool shapesView;                    // changes how all below it is seen: a canvas, a group, a mask, a button
};

namespace detail {
// A class that does not define OnUpdate, nor inherits a definition, shows the base's own signature.
template <class T>
constexpr bool kUpdates = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
template <class T, class... Bases>
constexpr bool kIsOneOf = (std::is_base_of_v<Bases, T> || ...);
// Found without a cast at run time: each is asked in every frame.
template <class T>
constexpr auto AsArranger() -> Arranger* (*)(Component&) {
  if constexpr (std::is_base_of_v<Arranger, T>)
    return [](Component& component) -> Arranger* { return &static_cast<T&>(component); };
  return nullptr;
}
}  // namespace detail

template <class T>
const ComponentType& ComponentTypeOf(const char* registeredAs = nullptr) {
  static const std::string name(registeredAs ? registeredAs : TypeName<T>());
  static ComponentType type{name.c_str(),
                            []() -> Component* {
                              if constexpr (std::is_default_constructible_v<T>) return new T();
                              return nullptr;
                            },
                            [] { return FieldTableOf<T>(); },
                            detail::kUpdates<T>,
                            detail::kIsOneOf<T, Graphic>,
                            detail::AsArranger<T>(),
                            detail::kIsOneOf<T, Canvas, CanvasGroup, RectMask, Button>};
  return type;
}

// The classes that screen files may name.
class ComponentRegistry {
 public:
  // Two classes of one name end the program, with both places named.
  static void Add(const ComponentType& type, const char* file, int line);
  // "UIShop", or "EventHT.UILeader" for a class that was registered with its namespace.
  static const ComponentType* Find(std::string_view tag);
};

// Makes a class known to screen files, by the name that stands here: COMPONENT(UIShop) as <UIShop>, and
// COMPONENT(EventHT::UILeader) as <EventHT.UILeader>; the second form gives another tag. Stands once, in the
// class's source file.
#define COMPONENT(Type) COMPONENT_AS(Type, Type)
#define COMPONENT_AS(Type, Tag) COMPONENT_AT(Type, #Tag, __LINE__)
#define COMPONENT_AT(Type, tag, line) COMPONENT_IN(Type, tag, line)
#define COMPONENT_IN(Type, tag, line)                                       \
  [[maybe_unused]] static const bool registeredInLine##line = [] {          \
    ComponentRegistry::Add(ComponentTypeOf<Type>(tag), __FILE__, __LINE__); \
    return true;                                                            \
  }()
