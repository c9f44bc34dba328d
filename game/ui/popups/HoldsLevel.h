#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Listeners.h"

// Every popup has one, unless its screen says holdsLevel="false". While it is there the level stands still,
// whoever calls UnPause, and so does a level that begins only then; a mini-game opens its pause panel. One
// that is closing, or hidden, holds nothing.
class HoldsLevel : public Component {
 public:
  static inline Listeners<> onBegin;  // of each
  static inline Listeners<> onEnd;    // of the last
  static bool IsAny();

  void OnEnable() override;
  void OnDisable() override;

 private:
  static inline std::vector<const HoldsLevel*> all_;
};
