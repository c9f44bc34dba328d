/*
 * Declares a shop card that carries its own copy of a booster's table row and turns taps into
 * purchases, a notice about the lock, or a hint shown by its controller.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/core/device/AnalyticData.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/tables/TableBooster.h"
#include "game/monetisation/shop/ShopCard.h"

class BoostController;

// A pack of one booster, for gems.
class BoostItem : public ShopCard {
 public:
  Ref<Node> lockRoot, unlockRoot;
  Ref<Text> txtName, txtUnlock, txtPrice, txtQuantity, txtYouHave, txtNumBuyAnim;
  Ref<Image> imgIcon, imgIconDis, imgIconBuyAnim;
  Ref<Button> btnBuy, btnBuyDis, btnInfor;
  // Filled by Init and therefore not among the FIELDS. The handlers read price, amount and type
  // from here, so Init has to come before a tap.
  BoostData boostData;

  void OnStart() override;
  void Init(const BoostData& data, BoostController* controller);
  void SetUpBtnBuyForTut();
  void BuyByTutorial();

  FIELDS(BoostItem, lockRoot, unlockRoot, txtName, txtUnlock, txtPrice, txtQuantity, txtYouHave,
         txtNumBuyAnim, imgIcon, imgIconDis, imgIconBuyAnim, btnBuy, btnBuyDis, btnInfor)

 private:
  void OnClickBtnBuy();
  void OnClickBtnBuyDis();
  void UpdateQuantity(BoostChangeEvent);
  void Receive(const char* changeType, bool isPaid);
  AnalyticData Analytic(const char* changeType) const;

  // Needed for the hint alone; without it the info button does nothing.
  Ref<BoostController> controller_;
};
