#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableIAP.h"
#include "game/monetisation/shop/ShopCard.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"

// The place of one kind of reward on a card; hidden when the card has none of it.
class GameItem : public Component {
 public:
  RewardType type = RewardType::Coin;
  Ref<Image> imgIcon;
  Ref<Text> txtNum;
  Ref<Text> txtLocked;  // from which level on it can be used

  void Show(const std::vector<GameRewardItem>& rewards);
  FIELDS(GameItem, type, imgIcon, txtNum, txtLocked)
};

// A bundle of several things, sold for money.
class BundleItem : public ShopCard {
 public:
  std::vector<Ref<GameItem>> listGameItems;
  Ref<Node> bestValue, mostPopular;
  Ref<Image> imgBG, imgIcon;
  Ref<Button> btnBuy;
  Ref<Text> txtPrice, txtName;
  std::vector<std::string> spriteBG;
  Ref<LoyaltyTagIAP> loyaltyTag;
  BundleItemData data;

  void OnStart() override;
  void Init(const BundleItemData& row);

  FIELDS(BundleItem, listGameItems, bestValue, mostPopular, imgBG, imgIcon, btnBuy, txtPrice, txtName,
         spriteBG, loyaltyTag)

 private:
  void ShowPrice();
  void OnClickBtnBuy();
};
