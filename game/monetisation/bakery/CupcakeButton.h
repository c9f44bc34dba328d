#pragma once

#include "game/map/MapButton.h"

// The map's way to the bakery: what is in store, and how long the batch in the oven takes.
class CupcakeButton : public MapButton {
 public:
  Ref<Text> txtQuantity;
  FIELDS(CupcakeButton, txtQuantity)

 protected:
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;
};
