#pragma once

#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "engine/object/Routine.h"
#include "engine/time/Timers.h"

class Node;
struct ComponentType;

// A behaviour on a node. The order of its hooks: OnCreate when the node is first active, OnEnable, then
// OnStart before the node's first frame, after the code that made it has gone on. Enable and disable may
// repeat.
class Component : public Object {
 public:
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}  // called each frame only on classes that define it
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  Node& node() const { return *node_; }
  const std::string& name() const;

  // The component's own switch; it works only while its node is active in the scene.
  bool enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const { return running_; }

  template <class T>
  T* GetComponent() const;

  // Runs the routine up to its first wait. It ends when this component's node is switched off or destroyed.
  RoutineHandle StartRoutine(Routine routine) { return Routines::Start(this, std::move(routine)); }
  void StopRoutine(RoutineHandle& handle) { handle.Stop(); }

  // Calls a method of this component later, on game time; hiding its node does not stop that. Several calls
  // of one method may be pending.
  template <class T>
  void Invoke(void (T::*method)(), float seconds) {
    Timers::Start({static_cast<T*>(this), method}, seconds, 0);
  }
  template <class T>
  void InvokeRepeating(void (T::*method)(), float first, float every) {
    Timers::Start({static_cast<T*>(this), method}, first, every);
  }
  template <class T>
  void CancelInvoke(void (T::*method)()) {
    Timers::Cancel({static_cast<T*>(this), method});
  }
  template <class T>
  bool IsInvoking(void (T::*method)()) {
    return Timers::IsPending({static_cast<T*>(this), method});
  }

  const ComponentType& type() const { return *type_; }

 private:
  friend class Node;
  friend class World;
  friend class Cloner;
  friend class Routines;

  Node* node_ = nullptr;
  const ComponentType* type_ = nullptr;
  int updateIndex_ = -1;
  bool enabled_ = true;
  bool created_ = false;
  bool started_ = false;
  bool running_ = false;
  bool hasRoutines_ = false;
};
