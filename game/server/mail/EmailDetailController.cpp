/*
 * Shows the selected mail and carries out its buttons. Init copies the mail into emailData_, picks
 * the layout and, for gifts and force-sets, starts a countdown that runs ShowState to keep the
 * buttons right. Claiming and confirming both ask the server first and change the saved game only
 * after its consent. Results flow back to EmailController, which redraws its list, and to
 * EmailManager, which fetches anew for the map.
 */
#include "game/server/mail/EmailDetailController.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/server/mail/APIMail.h"
#include "game/server/mail/EmailController.h"
#include "game/server/mail/EmailManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(EmailDetailController);

void EmailDetailController::OnCreate() {
  btnClaim->AddListener({this, &EmailDetailController::OnClickBtnClaim});
  btnConfirm->AddListener({this, &EmailDetailController::OnClickBtnConfirm});
  btnAction->AddListener({this, &EmailDetailController::OnClickButtonAction});
}

void EmailDetailController::HideAll() {
  // A countdown left running would call ShowState and bring back buttons hidden below.
  countdown_.Stop();
  for (const Component* part : std::initializer_list<const Component*>{
           txtTitle.Get(), txtNoEmail.Get(), scrollNormal.Get(), scrollGift.Get(), scrollListReward.Get(),
           btnClaim.Get(), btnConfirm.Get(), btnAction.Get()})
    part->node().SetActive(false);
  for (const Ref<Node>& part : {important, expiredObject, btnExpired, btnClaimed}) part->SetActive(false);
}

void EmailDetailController::NoEmail() {
  HideAll();
  txtNoEmail->node().SetActive(true);
}

void EmailDetailController::Init(const EmailData& mail) {
  HideAll();
  // Compared before emailData_ is overwritten. When the same mail is drawn again, as after a bulk
  // claim, the text keeps its scroll position.
  bool isSame = emailData_.id == mail.id;
  emailData_ = mail;
  txtTitle->node().SetActive(true);
  txtTitle->SetText(mail.title);
  important->SetActive(mail.email_type == EMAIL_TYPE::IMPORTANT);

  std::string page = mail.WebAddress();
  // A web page wins over a gift: such a mail gets the action button and the plain layout, without
  // rewards or claim button.
  bool hasGift = page.empty() && (mail.email_type == EMAIL_TYPE::GIFT || mail.IsForceSet());
  ScrollRect& body = hasGift ? *scrollGift : *scrollNormal;
  (hasGift ? txtContentGift : txtContentNormal)->SetText(mail.content);
  body.node().SetActive(true);
  if (!isSame) body.SetVerticalPosition(1);

  btnAction->node().SetActive(!page.empty());
  if (!page.empty()) {
    EmailExtendData extend = mail.GetEmailExtendData();
    // The term goes first; button_text is used when there is none.
    I18nExtension::SetTextI18n(
        btnText.Get(), extend.button_key_multi.empty() ? extend.button_text : extend.button_key_multi);
  }
  if (hasGift) {
    InitRewardItem();
    // Once a second: a gift may run out while it is looked at.
    countdown_ = TimerExtensions::InvokeRepeatingSafe(this, {this, &EmailDetailController::ShowState}, 0, 1);
    ShowState();
  }
  // One with a page is read when the page is.
  if (mail.is_read != 1 && page.empty()) SendRead();
}

void EmailDetailController::SendRead() {
  // The id is copied into the callback, since another mail may be on show when the answer comes
  // and emailData_ would then name the wrong one.
  EmailManager::SendEmailRead(emailData_.id, {this, [this, id = emailData_.id] {
                                                EmailController::Instance()->MarkRead(id);
                                                EmailManager::FetchNewEmailData();
                                              }});
}

void EmailDetailController::InitRewardItem() {
  Node& row = *scrollListReward->content;
  UIUtils::Destroy(&row);
  // A force-set sets balances, so 0 is a real value there and is shown. In a gift 0 adds nothing
  // and is left out.
  int least = emailData_.IsForceSet() ? 0 : 1;
  auto rewards = emailData_.ParseRewards();
  std::erase_if(rewards, [=](const GameRewardItem& reward) { return reward.number < least; });
  rewardItem->Fill(row, rewards);
  scrollListReward->node().SetActive(!rewards.empty());
  // As wide as what is in it, so that a few stand in the middle.
  constexpr float kCell = 180, kMost = 760;
  // Three rewards give 3 * 180 + 4 = 544; five would give 904 and are held at 760, leaving the
  // rest to scrolling.
  scrollListReward->node().SetSize(
      {std::min(kMost, kCell * static_cast<float>(rewards.size()) + 4), scrollListReward->node().Size().y});
  scrollListReward->SetHorizontalPosition(0);
}

// Derives every button from the mail's present state, so it can be called at any moment. A gift is
// either claimed, claimable or expired; one that is none of these, because its rewards are empty,
// shows no button. Force-sets have only confirm and claimed.
void EmailDetailController::ShowState() {
  bool isClaimed = emailData_.IsClaimed(), isGift = emailData_.email_type == EMAIL_TYPE::GIFT;
  bool isClaimable = emailData_.IsClaimable();
  btnClaimed->SetActive(isClaimed);
  btnClaim->node().SetActive(isClaimable);
  btnConfirm->node().SetActive(!isGift && !isClaimed);
  btnExpired->SetActive(isGift && !isClaimed && emailData_.IsExpired());
  // The remaining time shows only while there is something to lose: not for a gift that never
  // expires, nor once it is claimed or has run out.
  expiredObject->SetActive(isClaimable && !emailData_.expire_time.empty());
  if (expiredObject->activeSelf())
    I18nExtension::SetTextI18n(txtExpiredTimer.Get(), "Email/expired_at",
                               {{"TIME", GameUtils::GetTimeStringFormat(emailData_.SecondsLeft())}});
}

// --- gifts

void EmailDetailController::OnClickBtnClaim() {
  // The whole mail is copied into the callback, so the reward belongs to the mail that was clicked
  // even if another is selected before the answer.
  APIHandler::Instance().Send(
      APIUserClaimGift(emailData_.id),
      {this, [this, mail = emailData_](const APIResultBase& reply) { OnClaimed(mail, reply); }},
      {.showIndicator = true});
}

void EmailDetailController::OnClaimed(const EmailData& mail, const APIResultBase& reply) {
  // A mail already noted as claimed gets no second reward and no error. Whatever the outcome, the
  // buttons and the list are drawn again and the mails are fetched.
  if (!reply.IsSucessRequest())
    UIUtils::UnExpectedErrorNotice();
  else if (!mail.IsClaimed())
    ServerGift::Claim({ServerGift::OfMail(mail.id)}, mail.ParseRewards(),
                      {{"change_type", "EMAIL_GIFT"}, {"location", "Map"}});
  ShowState();
  EmailController::Instance()->UpdateUI();
  EmailManager::FetchNewEmailData();
}

// --- force-sets

void EmailDetailController::OnClickBtnConfirm() {
  MessageBoxData box;
  box.title = "Email/forceset_title";
  box.message = "Email/forceset_message";
  box.yesText = "Email/btn_yes";
  box.noText = "Email/btn_no";
  box.chooseYes = {this, &EmailDetailController::Confirm};
  UIUtils::ShowMsgBox(box);
}

void EmailDetailController::Confirm() {
  APIHandler::Instance().Send(APIClaimForceSet(emailData_.id),
                              {this,
                               [mail = emailData_](const APIResultBase& reply) {
                                 // A refusal ends here, before anything in the saved game has
                                 // changed.
                                 if (!reply.IsSucessRequest()) return UIUtils::UnExpectedErrorNotice();
                                 if (!mail.IsClaimed()) EmailManager::ApplyForceSet(mail);
                                 // Sent also when the mail was already applied, so a report that
                                 // got lost earlier is made good. It uses the copied mail, because
                                 // ApplyForceSet closes the popups and loads the map.
                                 APIHandler::Instance().Send(APIClaimForceSetSuccess(mail.id));
                               }},
                              {.showIndicator = true});
}

// --- web pages

void EmailDetailController::OnClickButtonAction() {
  Device::OpenUrl(emailData_.WebAddress());
  // Init leaves mails with a page unread, so the report is sent from here.
  SendRead();
}
