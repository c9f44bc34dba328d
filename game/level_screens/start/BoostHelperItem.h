#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableBooster.h"

// A booster with its name and what it does.
class BoostHelperItem : public Component {
 public:
  Ref<Image> imgBoost;
  Ref<Text> txtBoostName, txtBoostDesc;
  BoostData currentData;

  void Init(const BoostData& data);

  FIELDS(BoostHelperItem, imgBoost, txtBoostName, txtBoostDesc)
};
