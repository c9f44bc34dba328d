/*
 * Looks up a product's gold cards through LoyaltyController for its label, and opens the gold
 * wheel on a tap.
 */
#include "game/monetisation/wheels/LoyaltyTagIAP.h"

#include "game/monetisation/wheels/LoyaltyController.h"
#include "game/monetisation/wheels/UISpinWheel.h"

COMPONENT(LoyaltyTagIAP);

void LoyaltyTagIAP::OnStart() {
  Present(GetComponent<Button>()).AddListener({this, &LoyaltyTagIAP::OnClickBtn});
}

// A product that is in no table shows +0.
void LoyaltyTagIAP::SetData(const std::string& productId) {
  int cards = LoyaltyController::Instance().GetBonusBuyIAP(productId).number;
  txtNum->SetText("+" + std::to_string(cards));
}

void LoyaltyTagIAP::OnClickBtn() { UISpinWheel::Open(SpinWheelType::Gold); }
