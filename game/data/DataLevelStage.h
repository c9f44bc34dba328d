#pragma once

#include "game/data/DataItemBase.h"

// A spare item, for a feature that saves nothing but the stage which the player has reached.
class DataLevelStage : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;
  int stage() { return GetInt("stage"); }
  void SetStage(int value) { SetInt("stage", value); }
};
