#pragma once

#include "engine/object/Node.h"
#include "engine/time/Tween.h"

// Blinks: switches its node off and on for ever.
class HideAndShowObject : public Component {
 public:
  float delay = 0.5f;
  void OnStart() override;
  void OnDestroy() override { tween.Kill(); }
  FIELDS(HideAndShowObject, delay)

 private:
  void Toggle() { node().SetActive(!node().activeSelf()); }
  Tween tween;
};
