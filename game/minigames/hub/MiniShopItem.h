#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/tables/TableMiniGame.h"

class UIMiniGame;

// One pack in the mini-games' shop. Missing rubies are made up with gems.
class MiniShopItem : public Component {
 public:
  Ref<Text> txtPrice, txtNumber, txtName, txtOwned, txtNumberAnim;
  Ref<Image> imgIcon, imgIconAnim;
  Ref<Button> btnBuy;

  void OnStart() override;
  void InitData(const ShopMiniGameModel& row, UIMiniGame* hub);
  void ShowOwned();
  void OnClickBtnBuy();

  FIELDS(MiniShopItem, txtPrice, txtNumber, txtName, txtOwned, txtNumberAnim, imgIcon, imgIconAnim, btnBuy)

 private:
  AnalyticData Parameters() const;
  void PayWithGems(int rubies);
  void Pay(int rubies);
  void AddRewardBuy();

  ShopMiniGameModel row_;
  Ref<UIMiniGame> hub_;
};

// The arrows beside the shop's row, each shown while there is more on its side.
class MiniGameScrollShop : public Component {
 public:
  Ref<ScrollRect> scroll;
  Ref<Button> btnBack, btnNext;

  void OnStart() override;

  FIELDS(MiniGameScrollShop, scroll, btnBack, btnNext)

 private:
  void Move(float by);
  void OnScroll(Vec2 position);
};
