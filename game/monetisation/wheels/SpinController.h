#pragma once

#include "engine/object/Singleton.h"
#include "game/monetisation/wheels/PrizeWheel.h"
#include "game/monetisation/wheels/WheelPopup.h"
#include "game/ui/popups/UIConstants.h"

// The price of the coin wheel: it rises with each turn of a day, and the first one may be free.
class SpinManager {
 public:
  static int GetPriceToSpin();
  static void SaveDataSpin(int price);
  static void Charge(int price, int restId);
  static void CheckResetNewDay();
};

// The wheel that is turned for coins.
class SpinController : public SingletonOnce<SpinController, WheelPopup> {
 public:
  static constexpr const char* Path = UIConstants::UISpinWheel;

  Ref<PrizeWheel> prizeWheel;
  Ref<Button> btnSpin, btnSpinFree;
  Ref<Image> imgCoin;
  Ref<Text> txtPrice;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnSpin();
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(SpinController, prizeWheel, btnSpin, btnSpinFree, imgCoin, txtPrice)

 private:
  void ShowPrice();
  void OnCollected();
  void ExplainCoins();
  void TellShortOfCoins(int price);
};
