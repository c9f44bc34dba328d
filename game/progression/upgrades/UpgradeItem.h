#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "game/progression/upgrades/Upgrade_State.h"

class UpgradeController;

// One level of an item's cell: filled once it is bought.
class UpgradePoint : public Component {
 public:
  Ref<Image> imgDot;
  FIELDS(UpgradePoint, imgDot)
};

// The cell of one kitchen item: its picture, its levels, and the price of the next one.
class UpgradeItem : public Component {
 public:
  Ref<Node> rectRoot, rectTranformGemRoot, rectTransformCoinRoot;
  Ref<Node> selectRoot, recommendRoot, maxBarRoot, priceBarRoot, ugpradePointRoot, unlockRoot, lockRoot;
  Ref<Text> txtGem, txtCoin;
  Ref<Image> imgCoin, imgItem;
  Ref<UpgradePoint> upgradePoint;
  Ref<Button> btnSelect;

  // Rows of the item: one before, at and after its level, and the top one.
  const UpgradeData *prevData = nullptr, *currentData = nullptr, *nextData = nullptr, *maxData = nullptr;
  std::vector<const UpgradeData*> allUpgradeDatas;
  Upgrade_State state = Upgrade_State::Invalid;

  void Init(UpgradeController* screen, std::vector<const UpgradeData*> rows);
  void OnDestroy() override { tweenStarAnim_.Kill(); }

  // Reads the item's level again and shows it.
  void Refresh();
  void ShowRecommended(const UpgradeData* best);
  void OnSelect();
  void Deselect() { selectRoot->SetActive(false); }
  void PlayBought();

  FIELDS(UpgradeItem, rectRoot, rectTranformGemRoot, rectTransformCoinRoot, selectRoot, recommendRoot,
         maxBarRoot, priceBarRoot, ugpradePointRoot, unlockRoot, lockRoot, txtGem, txtCoin, imgCoin, imgItem,
         upgradePoint, btnSelect)

 private:
  void ReadLevel();
  void UpdateUi();
  void UpdatePriceBar();
  void UpdatePoints();

  Ref<UpgradeController> controller_;
  std::vector<Ref<UpgradePoint>> upgradePoints_;
  Tween tweenStarAnim_;  // of the level that is on its way
};
