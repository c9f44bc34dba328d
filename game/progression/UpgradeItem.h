#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/progression/UpgradeConfig.h"
#include "game/progression/Upgrade_State.h"

class UpgradeController;

// The card of one kitchen item: its picture and level, what the next level brings, and its price.
class UpgradeItem : public Component {
 public:
  Ref<Image> imgItem, imgCoin;
  Ref<Text> txtName, txtTime, txtPrice, txtQuantity, txtCoin, txtGem, txtUnlock, txtDelivery;
  Ref<Node> timeRow, priceRow, quantityRow;  // what the next level changes
  Ref<Node> ugpradePointRoot, unlockRoot, lockRoot, fullRoot, deliveryRoot, recommendRoot, coinRoot, gemRoot,
      freeRoot;
  Ref<Button> btnUpgrade;

  int itemId = 0;
  const UpgradeData *currentData = nullptr, *nextData = nullptr;  // the same at the top level
  Upgrade_State state = Upgrade_State::Invalid;

  void Init(UpgradeController* screen, int id);
  void UpdateUi();
  void PlayBought();

  FIELDS(UpgradeItem, imgItem, imgCoin, txtName, txtTime, txtPrice, txtQuantity, txtCoin, txtGem, txtUnlock,
         txtDelivery, timeRow, priceRow, quantityRow, ugpradePointRoot, unlockRoot, lockRoot, fullRoot,
         deliveryRoot, recommendRoot, coinRoot, gemRoot, freeRoot, btnUpgrade)

 private:
  void ShowValues();
  void ShowPrice();
  void OnClick();

  Ref<UpgradeController> controller;
};
