/*
 * Draws one row of the inbox from a mail and passes a click on to EmailController, which holds the
 * selection.
 */
#include "game/server/mail/EmailItem.h"

#include "engine/time/Tween.h"
#include "game/core/DateTimeUtils.h"
#include "game/server/mail/EmailController.h"

COMPONENT(EmailItem);

void EmailItem::OnCreate() {
  // id_ is read at the click, so one listener serves whichever mail Init last put here.
  btnSelect->AddListener({this, [this] { EmailController::Instance()->OnSelect(id_); }});
}

static const char* IconOf(EMAIL_TYPE type) {
  switch (type) {
    case EMAIL_TYPE::GIFT:
      return "mail_gift";
    case EMAIL_TYPE::IMPORTANT:
      return "mail_important";
    case EMAIL_TYPE::FORCESET:
      return "mail_set";
    default:
      return "mail";
  }
}

void EmailItem::Init(const EmailData& mail) {
  id_ = mail.id;
  imgIcon->SetSprite(IconOf(mail.email_type));
  txtSender->SetText(mail.sent_by);
  txtTime->SetText(DateTimeUtils::ToLocalTime(mail.createdAt));
  txtTitle->SetText(mail.title);
  // A gift that is read but still claimable gets neither the tick nor the new mark.
  iconTick->SetActive(mail.is_read == 1 && !mail.IsClaimable());
  iconNew->SetActive(mail.is_read != 1);
  bool isSelected = EmailController::Instance()->IsSelected(id_);
  imgSelect->SetActive(isSelected);
  imgUnSelect->SetActive(!isSelected);
  // A slide still running would go on moving the row after its position is set below.
  Tween::KillAllOf(root.Get());
  if (isSelected)
    Tween::AnchoredMoveX(root.Get(), selectPosX, 0.5f).UseRealTime();
  else
    root->SetAnchoredPosition({unSelectPosX, root->AnchoredPosition().y, 0});
}
