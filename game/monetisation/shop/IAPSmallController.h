#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/monetisation/shop/IAPItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Offers two packs that make up for the gems that are missing, and the way to the whole shop.
class IAPSmallController : public SingletonOnce<IAPSmallController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UISmallIAP;

  Ref<Node> buy2Get1Root, itemRoot, touchBlock;
  Ref<Text> txtBuy2Get1Timer, txtMissing;
  Ref<IAPItem> iapItem;  // the template of a card

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  void Init(int gemNeed);
  // Once nothing is missing any more: what was to be bought lies below.
  void GoBackIfEnough();

  FIELDS(IAPSmallController, buy2Get1Root, itemRoot, touchBlock, txtBuy2Get1Timer, txtMissing, iapItem)

 private:
  void ShowMissing(GemChangeEvent);
  void AddCard(const IAPItemData* pack);
  void OpenShop();
  void UpdateBuy2Get1Ui(int timeRemaining);

  int price_ = 0;  // of what the player was about to buy
};

class IAPSmallItem : public IAPItem {
 public:
  FIELDS(IAPSmallItem)

 protected:
  void OnClickBtnBuy() override;
  void SetTouchBlock(bool isBlocked) override;
  void OnAllSeen() override;
};
