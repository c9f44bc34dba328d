#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"
#include "game/server/mail/EmailData.h"
#include "game/ui/rewards/RewardItem.h"

struct APIResultBase;

// The mail that is read: its text, and what can be done with it. Gifts and force-sets have a row with what
// they hold below a shorter text.
class EmailDetailController : public Component {
 public:
  Ref<Text> txtTitle, txtNoEmail, txtContentNormal, txtContentGift;
  Ref<ScrollRect> scrollNormal, scrollGift;
  Ref<Node> important;
  Ref<Node> expiredObject;
  Ref<Text> txtExpiredTimer;
  Ref<ScrollRect> scrollListReward;
  Ref<RewardItem> rewardItem;
  Ref<Button> btnClaim, btnConfirm, btnAction;
  Ref<Node> btnExpired, btnClaimed;  // what the buttons turn into
  Ref<Text> btnText;                 // on the button of a web page

  void OnCreate() override;
  void Init(const EmailData& mail);
  void HideAll();
  void NoEmail();

  FIELDS(EmailDetailController, txtTitle, txtNoEmail, txtContentNormal, txtContentGift, scrollNormal,
         scrollGift, important, expiredObject, txtExpiredTimer, scrollListReward, rewardItem, btnClaim,
         btnConfirm, btnAction, btnExpired, btnClaimed, btnText)

 private:
  void InitRewardItem();
  void ShowState();
  void SendRead();
  void OnClickBtnClaim();
  void OnClaimed(const EmailData& mail, const APIResultBase& reply);
  void OnClickBtnConfirm();
  void Confirm();
  void OnClickButtonAction();

  EmailData emailData_;
  RoutineHandle countdown_;
};
