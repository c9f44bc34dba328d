#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Text.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/tables/TableOcean.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/rewards/GameRewardArrow.h"

namespace EventOcean::ShopTab {

// A pack, with how often it can still be bought.
class IapItem : public Component {
 public:
  Ref<Button> btnBuy, btnBuyDis;
  Ref<Text> txtChance, txtPrice, txtPriceDis, txtSale;
  Ref<Node> saleBanner;
  Ref<GameRewardArrow> rewardRow;
  OptionalRef<LoyaltyTagIAP> loyaltyTag;

  void OnCreate() override;
  void OnEnable() override { Refresh(); }  // shells were opened in the other tab
  void Init(const IapItemConfig& item);

  FIELDS(IapItem, btnBuy, btnBuyDis, txtChance, txtPrice, txtPriceDis, txtSale, saleBanner, rewardRow,
         loyaltyTag)

 private:
  void Refresh();
  void ShowPrice();
  void OnBought(IapItemChangeEvent) { Refresh(); }
  void OnEnd(EventEnded) { Refresh(); }
  void OnClickBtnBuyDis();

  IapItemConfig itemConfig_;
};

// The packs, those that can still be bought first.
class ShopController : public Component {
 public:
  Ref<ListView> scrollView;

  void OnStart() override;

  FIELDS(ShopController, scrollView)
};

}  // namespace EventOcean::ShopTab
