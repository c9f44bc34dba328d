#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/monetisation/shop/ShopCard.h"

// The shop's card with the free gems, or the time until there are some.
class FreeGemItem : public ShopCard {
 public:
  Ref<Text> txtTime, txtFreeAmount;
  Ref<Node> timerRoot;
  Ref<Button> btnFree;

  void OnStart() override;
  void OnEnable() override;

  FIELDS(FreeGemItem, txtTime, txtFreeAmount, timerRoot, btnFree)

 private:
  void Tick();
};
