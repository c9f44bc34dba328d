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

// A manager that belongs to one scene; absent outside of it and never made on demand.
template <class T>
class SingletonOnce : public Component {
 public:
  static T* Instance() { return instance.Get(); }

  void OnCreate() override {
    // One whose end is already sealed makes room for the next.
    if (instance && instance.Get() != this && !instance->node().IsDestroying())
      World::Destroy(&node());
    else
      instance = static_cast<T*>(this);
  }
  void OnDestroy() override {
    if (instance.Get() == this) instance = nullptr;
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
