/*
 * Adds the coin side of a win to WinPopup: the breakdown of the sum, the goal, the advert's
 * multiplier and the flights to the top bar. The base class owns the timing and calls ShowScore,
 * while OnShow calls InitUI, so the figures are ready before they are animated. The popup has a
 * single instance.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/object/Singleton.h"
#include "game/level_screens/results/CoinSpinController.h"
#include "game/level_screens/results/WinPopup.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/widgets/MoveLine.h"

// A won level: turns what was counted into coins, pays them at once, and lets them fly to the balance on the
// way out.
class UIGameWin : public SingletonOnce<UIGameWin, WinPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIGameWin;

  Ref<Text> txtGoalName, txtCoinEarn, txtCoinCombo, txtCoinTip, txtCoinOutfit, txtTotalCoin, txtCoinFood1,
      txtCoinFood2, txtNumFood1, txtNumFood2, txtNumTarget, txtCoinDouble;
  Ref<Button> btnInfor;
  Ref<Image> iconGoal;
  Ref<Node> rootFood1, rootFood2, objNumTarget, starDeco, coinFly, flareGoal, objCoinFly, levelGoalType,
      lineOutfit, bubbleInfor, food1Parent, food2Parent, pFire;
  Ref<MoveLine> cardMoveFx;
  Ref<CoinSpinController> coinSpin;

  // isAddCard is read in OnShow and must be set before it. canShowBtnWatchAds is worked out anew
  // by OfferAdvert on each showing.
  bool isAddCard = false, canShowBtnWatchAds = false;

  void OnEnable() override;
  void OnShow() override;
  void InitEvents() override;

  void InitUI() override;
  // Takes a multiplier, not a number of coins: 1 means no extra, and anything below 1 would make
  // the extra negative.
  void SetTextCoinAds(float value);
  void OnClickBtnGreat() override;
  void OnClickBtnWatchAd() override;
  // A second tap hides the bubble again.
  void OnClickBtnInfor() { bubbleInfor->SetActive(!bubbleInfor->activeSelf()); }

  FIELDS(UIGameWin, txtGoalName, txtCoinEarn, txtCoinCombo, txtCoinTip, txtCoinOutfit, txtTotalCoin,
         txtCoinFood1, txtCoinFood2, txtNumFood1, txtNumFood2, txtNumTarget, txtCoinDouble, btnInfor,
         iconGoal, rootFood1, rootFood2, objNumTarget, starDeco, coinFly, flareGoal, objCoinFly,
         levelGoalType, lineOutfit, bubbleInfor, food1Parent, food2Parent, pFire, cardMoveFx, coinSpin)

 protected:
  void ShowScore() override;

 private:
  void ShowGoal();
  void ShowFoodRow(Node& row, Node& place, Text& number, Text& coins, const std::vector<std::string>& foods,
                   int count);
  void OfferAdvert();
  void CountCoinsUp();
  void ShowButtons();
  void FlyCoins();
  void FlyCard();
  Routine AddCoinAds();

  int coinAds_ = 0;  // the extra coins shown beside the needle
};
