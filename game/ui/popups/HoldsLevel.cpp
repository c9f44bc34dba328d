/*
 * Keeps a list of the enabled holders and tells listeners when one joins, and when one leaves and
 * no other still counts.
 */
#include "game/ui/popups/HoldsLevel.h"

#include <algorithm>

#include "engine/object/Node.h"

COMPONENT(HoldsLevel);

bool HoldsLevel::IsAny() {
  return std::ranges::any_of(all_, [](const HoldsLevel* one) { return !one->node().IsDestroying(); });
}

void HoldsLevel::OnEnable() {
  all_.push_back(this);
  onBegin();
}

void HoldsLevel::OnDisable() {
  std::erase(all_, this);
  if (!IsAny()) onEnd();
}
