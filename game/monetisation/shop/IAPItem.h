#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableIAP.h"
#include "game/monetisation/store/Purchase.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"

// A pack of gems that is sold for money. In its place there may be the way to more of them.
class IAPItem : public Component {
 public:
  Ref<Node> itemRoot, viewMore;
  Ref<Button> btnBuy, btnViewMore;
  Ref<Text> txtPrice, txtGem;
  Ref<Image> imgIcon;
  Ref<LoyaltyTagIAP> loyaltyTag;
  Ref<Node> salex2Root;          // on a three-for-two sale
  Ref<Text> txtCurrentBuyCount;  // how many of the two are bought
  IAPItemData data;

  void OnStart() override;
  virtual void Init(const IAPItemData& row);
  void ShowFace(bool isViewMore);
  void SetViewMoreAction(Action<> callBack);

  FIELDS(IAPItem, itemRoot, viewMore, btnBuy, btnViewMore, txtPrice, txtGem, imgIcon, loyaltyTag, salex2Root,
         txtCurrentBuyCount)

 protected:
  void ShowPrice();
  virtual void OnClickBtnBuy();
  virtual void SetTouchBlock(bool isBlocked);
  PurchaseData ToBuy(const char* code, const std::string& name, const char* changeType) const;
  // After the reward box: the third pack, if it was earned.
  void CheckShowRewardBuy2Get1();
  virtual void OnAllSeen() {}  // no box is to come

 private:
  void UpdateBuy2Get1Ui();
  void ShowCount(int count);
  void ShowFreePack();
  void OnFreePackSeen();

  bool isFreePackDue_ = false;  // the sale is over for this pack, but its mark has yet to count to two
};

// A pack of things for the mini-games.
class IAPMiniGameItem : public IAPItem {
 public:
  Ref<Image> imgIconSmall;

  void Init(const IAPItemData& row) override;
  FIELDS(IAPMiniGameItem, imgIconSmall)

 protected:
  void OnClickBtnBuy() override;
};
