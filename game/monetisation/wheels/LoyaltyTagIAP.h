#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

// Says on an offer how many gold loyalty cards come with it. A tap leads to the wheel that they turn.
//
//   <LoyaltyTagIAP name="loyaltyTag" base="LoyaltyTag" anchor="top-left"/>
//   loyaltyTag->SetData(pack.product_id);
class LoyaltyTagIAP : public Component {
 public:
  Ref<Text> txtNum;

  void OnStart() override;
  void SetData(const std::string& productId);
  FIELDS(LoyaltyTagIAP, txtNum)

 private:
  void OnClickBtn();
};
