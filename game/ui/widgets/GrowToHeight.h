#pragma once

#include "engine/data/Fields.h"
#include "engine/object/Component.h"

// Made for a place of some height, and enlarged where a taller screen gives it more.
class GrowToHeight : public Component {
 public:
  float madeFor = 0, atMost = 1.4f;

  void OnStart() override;

  FIELDS(GrowToHeight, madeFor, atMost)

 private:
  void Fit();
};
