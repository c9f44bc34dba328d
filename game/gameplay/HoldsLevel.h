#pragma once

#include "engine/object/Component.h"

// Stands on a popup that may come at any moment. While it is there the level stands still, whoever calls
// UnPause, and so does a level that begins only then; a mini-game opens its pause panel. One that is hidden
// holds nothing.
//
//   popup.node().AddComponent<HoldsLevel>();
class HoldsLevel : public Component {
 public:
  static bool IsAny() { return count_ > 0; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  static inline int count_ = 0;
};
