#pragma once

#include <memory>
#include <string>

#include "engine/object/World.h"

// A manager that lives for the whole run: found in the scenes or made on first use.
template <class T>
class SingletonPersistent : public Component {
 public:
  static T& Instance() {
    if (!instance) instance = World::FindComponent<T>();
    if (!instance)
      instance =
          Node::Create(std::string(ShortTypeName<T>()), &World::PersistentRoot())->template AddComponent<T>();
    return *instance;
  }
  static bool HasInstance() { return static_cast<bool>(instance); }

  void OnCreate() override {
    if (!instance) instance = static_cast<T*>(this);
    if (instance.Get() != this) {
      World::Destroy(&node());
      return;
    }
    World::KeepThroughScenes(node());
  }

 protected:
  static inline Ref<T> instance;
};

// A part of a scene of which there is one at a time; absent outside of it and never made on demand. A second
// manager goes away again. With a base of its own, such as a popup's, the one that came last is the one.
template <class T, class Base = Component>
class SingletonOnce : public Base {
 public:
  static T* Instance() { return instance.Get(); }

  void OnCreate() override {
    Base::OnCreate();
    // One whose end is already sealed makes room for the next.
    bool isTaken = instance && instance.Get() != this && !instance->node().IsDestroying();
    if (isTaken && std::is_same_v<Base, Component>)
      World::Destroy(&this->node());
    else
      instance = static_cast<T*>(this);
  }
  void OnDestroy() override {
    if (instance.Get() == this) instance = nullptr;
    Base::OnDestroy();
  }

 protected:
  static inline Ref<T> instance;
};

// A plain object made on first use.
template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (!instance) instance = std::make_unique<T>();
    return *instance;
  }
  static void Release() { instance.reset(); }

 private:
  static inline std::unique_ptr<T> instance;
};
