/*
 * Gives each object a slot from a shared free list on construction and hands it back on
 * destruction, with the generation raised so that older ids stop matching.
 */
#include "engine/object/Object.h"

#include <vector>

namespace {

constexpr int kSlotsPerBlock = 1024;

std::vector<ObjectSlot*>& FreeSlots() {
  static auto* slots = new std::vector<ObjectSlot*>();  // outlives every static object that might still die
  return *slots;
}

ObjectSlot* TakeSlot() {
  auto& free = FreeSlots();
  if (free.empty()) {
    auto* block = new ObjectSlot[kSlotsPerBlock];
    free.reserve(free.size() + kSlotsPerBlock);
    // Pushed from the back so that the lowest address of the block is taken first.
    for (int i = kSlotsPerBlock - 1; i >= 0; --i) free.push_back(block + i);
  }
  ObjectSlot* slot = free.back();
  free.pop_back();
  return slot;
}

}  // namespace

Object::Object() : id_{TakeSlot(), 0} {
  id_.slot->object = this;
  id_.generation = id_.slot->generation;
}

Object::~Object() {
  id_.slot->object = nullptr;
  ++id_.slot->generation;
  FreeSlots().push_back(id_.slot);
}
