#pragma once

#include <cstdint>
#include <stdexcept>
#include <type_traits>

class Object;

// The place through which an object is found. Slots are reused but never freed, so a stale Ref can always
// look.
struct ObjectSlot {
  Object* object = nullptr;
  uint32_t generation = 0;
};

// Thrown when code uses an object that is gone; it ends the callback at fault, not the game.
struct AbsentObject : std::logic_error {
  AbsentObject() : std::logic_error("used an object that is absent or destroyed") {}
};

// What a plain pointer points at, with the same answer when that is nothing.
template <class T>
T& Present(T* object) {
  if (!object) throw AbsentObject();
  return *object;
}

// What Ref and Action know of an object's identity: two objects never share one, even at the same address.
struct ObjectId {
  ObjectSlot* slot = nullptr;
  uint32_t generation = 0;

  // A slot that was given up counts on, so an equal generation means that the object is still there.
  Object* Get() const { return IsAlive() ? slot->object : nullptr; }
  bool IsAlive() const { return slot && slot->generation == generation; }
  bool operator==(const ObjectId&) const = default;
};

ObjectId IdOf(const Object* object);

// The only way to hold a node or a component. Reads as absent once its target is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : id_(IdOf(object)) {}
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
      : id_(other.Id()) {}

  T* Get() const { return static_cast<T*>(id_.Get()); }
  T* operator->() const { return &Present(Get()); }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return id_.Get() != nullptr; }
  const ObjectId& Id() const { return id_; }

  // Two absent references are equal, whatever they once held.
  friend bool operator==(const Ref& a, const Ref& b) { return a.id_.Get() == b.id_.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

 private:
  ObjectId id_;
};

// One that a screen file may leave without a node: a close button that not every popup has.
template <class T>
class OptionalRef : public Ref<T> {
 public:
  using Ref<T>::Ref;
  OptionalRef(const Ref<T>& other) : Ref<T>(other) {}
};
