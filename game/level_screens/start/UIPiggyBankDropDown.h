#pragma once

#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"

// The piggy bank beside a level's goal: what the last win has added falls into it.
class UIPiggyBankDropDown : public Component {
 public:
  Ref<Text> txtQuantity, txtAddAmount;
  Ref<Node> flyObject, bubbleFull;
  float delayShow = 2.5f;

  void OnEnable() override;

  FIELDS(UIPiggyBankDropDown, txtQuantity, txtAddAmount, flyObject, bubbleFull, delayShow)

 private:
  void ShowAmount();
  void DropCoins(int added, int amount);
};
