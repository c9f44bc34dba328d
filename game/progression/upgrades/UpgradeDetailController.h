#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Routine.h"
#include "engine/time/Tween.h"
#include "game/progression/upgrades/UpgradePropertyItem.h"

class UpgradeController;
class UpgradeDelivery;
class UpgradeItem;

// What the upgrade screen says of the selected item: its values now and next, and either the price of the
// next level or how long the one that was bought is still on its way.
class UpgradeDetailController : public Component {
 public:
  Ref<Node> lockRoot, fullRoot, availableRoot, countDownRoot, deliveryRoot;
  Ref<Text> txtName, txtUnlock, txtCoinBig, txtGemBig, txtCost, txtSpeedUp, txtSpeedUpCoin2, txtSpeedUpGem2,
      txtDeliverTime, txtTimer;
  Ref<Image> imgCostIcon, imgItem, imgLock, imgSpeedUp, imgTimerProgress;
  std::vector<Ref<Image>> imgCoinAll;
  std::string spriteGem = "gem";
  std::vector<Ref<UpgradePropertyItem>> upgradePropertyItems;
  Ref<Button> btnUpgrade, btnUpgradeBig, btnUpgradeFree;  // buy: one price, two, none
  Ref<Button> btnSpeedUp, btnSpeedUp2, btnSpeedUpFree;    // have it now: the same
  Ref<Button> btnSpeedUpAds, btnSpeedUpAdsDouble,
      btnGetForFree;  // an advert cuts the time, halves it, ends it

  void OnStart() override;
  void Init(UpgradeController* screen, UpgradeItem* item);

  void OnClickBtnUpgrade();
  void OnClickBtnSpeedUp();
  void OnClickBtnSpeedUpAds();
  void OnClickBtnSpeedUpFree();

  FIELDS(UpgradeDetailController, lockRoot, fullRoot, availableRoot, countDownRoot, deliveryRoot, txtName,
         txtUnlock, txtCoinBig, txtGemBig, txtCost, txtSpeedUp, txtSpeedUpCoin2, txtSpeedUpGem2,
         txtDeliverTime, txtTimer, imgCostIcon, imgItem, imgLock, imgSpeedUp, imgTimerProgress, imgCoinAll,
         spriteGem, upgradePropertyItems, btnUpgrade, btnUpgradeBig, btnUpgradeFree, btnSpeedUp, btnSpeedUp2,
         btnSpeedUpFree, btnSpeedUpAds, btnSpeedUpAdsDouble, btnGetForFree)

 private:
  void ShowState();
  void ShowValues();
  void ShowPicture();
  void ShowPrice();
  void UpdateSpeedUpCost();
  void OnCountDown();
  void CheckCountDown();
  void ShowAdvertOffers(int secondsLeft);
  void WatchAdvert(Button& button);
  void FinishPurchase(UpgradeItem& item);
  void ConvertCoins(int missing, int gems, int coins);
  UpgradeDelivery Delivery() const;
  Button& Shown(std::initializer_list<Ref<Button>> buttons) const;

  Ref<UpgradeController> controller_;
  Ref<UpgradeItem> item_;
  RoutineHandle countDown_;
  Tween tFade_;
};
