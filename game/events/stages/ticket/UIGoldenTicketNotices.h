#pragma once

#include <string>

#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"

namespace GoldenTicket {

// Sells the golden ticket, and shows all that it adds.
class UIGoldenTicketPurchase : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGoldenTicketPurchase;

  Ref<GameRewardArrow> rewards;
  Ref<Button> btnBuy;
  Ref<Text> txtPrice;
  OptionalRef<LoyaltyTagIAP> loyaltyTag;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIGoldenTicketPurchase, rewards, btnBuy, txtPrice, loyaltyTag)

 private:
  void UpdatePrice();
  void OnClickBtnBuy();
};

// The event is over.
class UIGoldenTicketEnd : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGoldenTicketEnd;
  Ref<Button> btnOk;

  void InitEvents() override { btnOk->AddListener({this, &UIGoldenTicketEnd::OnClickBtnClose}); }
  FIELDS(UIGoldenTicketEnd, btnOk)
};

// What the next win gives now, and what it would give after another loss.
class UIGoldenTicketLossAlert : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGoldenTicketLossAlert;

  Ref<Node> loss, lastLoss;  // the second one once a further loss changes nothing
  Ref<Text> txtLevel, txtCurrent, txtNext, txtLast, txtAlert;
  Ref<Button> btnKeepPlaying;

  void InitEvents() override;
  void SetData(const std::string& popup);  // to which "keep playing" leads
  void OnClickBtnClose() override;         // gives the level up
  void OnClickBtnOutSide() override {}

  FIELDS(UIGoldenTicketLossAlert, loss, lastLoss, txtLevel, txtCurrent, txtNext, txtLast, txtAlert,
         btnKeepPlaying)

 private:
  void OnClickBtnKeepPlaying();
  std::string popup_;
};

}  // namespace GoldenTicket
