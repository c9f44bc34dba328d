#pragma once

#include "engine/canvas/ListView.h"
#include "engine/effects/Puppet.h"
#include "game/map/MapButton.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/progression/outfits/FashionOffer.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"

namespace Fashion {

// One outfit on offer: how it looks, what it does, and what comes with it.
class BuyFashionItem : public Component {
 public:
  Ref<Puppet> preview;
  Ref<Text> txtOutfit, txtSaleText;
  Ref<Text> txtMoveSpeed, txtLevelCoin, txtWorkTime, txtPatience;
  Ref<Node> rewardRoot;
  Ref<RewardItem> rewardItem;  // the template of a cell

  void Init(const BuyFashionData& entry);

  FIELDS(BuyFashionItem, preview, txtOutfit, txtSaleText, txtMoveSpeed, txtLevelCoin, txtWorkTime,
         txtPatience, rewardRoot, rewardItem)
};

// The outfits of FashionOffer, card by card. The button buys the one in the middle.
class UIBuyFashion : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyFashion;

  Ref<ListView> scrollView;
  Ref<Button> btnBuy, btnPrevious, btnNext;
  Ref<Text> txtPrice, txtSale;
  Ref<Node> saleMark;
  Ref<LoyaltyTagIAP> loyaltyTag;

  void InitEvents() override;
  void InitUI(std::vector<BuyFashionData> list);

  FIELDS(UIBuyFashion, scrollView, btnBuy, btnPrevious, btnNext, txtPrice, txtSale, saleMark, loyaltyTag)

 private:
  void MoveTo(int index);
  void OnMoveEnded();
  void ShowPrice();
  void OnClickBtnBuy();
  void OnClaimed(const FashionData& outfit);
  const BuyFashionData* Current() const;

  std::vector<BuyFashionData> list_;
  int current_ = 0;
};

// Leads to the offer, once somebody has told it what there is to buy.
class BuyFashionButton : public MapButton {
 public:
  std::vector<BuyFashionData> list;

 protected:
  bool CanShow() override { return !list.empty(); }
  void Open() override;
};

}  // namespace Fashion
