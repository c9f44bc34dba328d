#pragma once

#include "engine/object/Ref.h"

// Anything that can be destroyed while others still refer to it: nodes and components.
class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  const ObjectId& Id() const { return id_; }

 private:
  friend class Cloner;

  ObjectId id_;
  Object* copy_ = nullptr;  // the counterpart in the copy being made; absent outside of cloning
};

inline ObjectId IdOf(const Object* object) { return object ? object->Id() : ObjectId(); }
