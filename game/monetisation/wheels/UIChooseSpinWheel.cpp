/*
 * Leads from the map to the three wheels and marks those that can be turned now. The popup's dots
 * and the map button ask the same questions: enough cards for the silver or the gold wheel, or a
 * free turn of the coin wheel.
 */
#include "game/monetisation/wheels/UIChooseSpinWheel.h"

#include "game/monetisation/wheels/SpinController.h"
#include "game/monetisation/wheels/UISpinWheel.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UIChooseSpinWheel);
COMPONENT(BtnSpinMap);

void UIChooseSpinWheel::InitEvents() {
  btnSilver->AddListener({this, &UIChooseSpinWheel::OnClickBtnSilver});
  btnGold->AddListener({this, &UIChooseSpinWheel::OnClickBtnGold});
  btnCoin->AddListener({this, &UIChooseSpinWheel::OnClickBtnCoin});
}

void UIChooseSpinWheel::OnShow() {
  UIPopup::OnShow();
  iconNotiSilver->SetActive(UISpinWheel::CanSpin(SpinWheelType::Silver));
  iconNotiGold->SetActive(UISpinWheel::CanSpin(SpinWheelType::Gold));
  iconNotiCoin->SetActive(SpinManager::GetPriceToSpin() < 1);
}

void UIChooseSpinWheel::OnShowAnimation() {
  UIPopup::OnShowAnimation();
  WheelPopup::SlideIn(*mainChar, {-700, 0});
}

void UIChooseSpinWheel::Choose(SpinWheelType type) {
  UISpinWheel::Open(type);
  OnClickBtnClose();
}

void UIChooseSpinWheel::OnClickBtnCoin() {
  Popups::Open<SpinController>();
  OnClickBtnClose();
}

// Asking the price also starts a new day's count, since GetPriceToSpin resets it when the day has
// changed.
bool BtnSpinMap::HasNews() {
  return UISpinWheel::CanSpin(SpinWheelType::Silver) || UISpinWheel::CanSpin(SpinWheelType::Gold) ||
         SpinManager::GetPriceToSpin() < 1;
}
