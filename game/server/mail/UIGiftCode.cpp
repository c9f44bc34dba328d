/*
 * Lets the player type a gift code and claim it. Each change cleans the text and shows the live or
 * the disabled button; a click sends the code, and the reply leads either to a message or to
 * ServerGift, which grants the reward and then closes the popup.
 */
#include "game/server/mail/UIGiftCode.h"

#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/server/mail/APIGiftCode.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/server/settings/PlayerText.h"
#include "game/server/settings/UISupport.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(UIGiftCode);

void UIGiftCode::OnStart() {
  inputCode->limit = maxText;
  inputCode->onChange.Add({this, &UIGiftCode::OnValidInputField});
  // Run once by hand so the buttons fit the text before anything is typed.
  OnValidInputField(inputCode->GetText());
  btnClaim->AddListener({this, &UIGiftCode::OnClickBtnClaim});
}

void UIGiftCode::OnValidInputField(std::string typed) {
  std::string code = PlayerText::Clean(typed);
  inputCode->SetText(code);
  bool isValid = PlayerText::IsValid(code, minText, maxText);
  btnClaim->node().SetActive(isValid);
  btnClaimDis->SetActive(!isValid);
}

void UIGiftCode::OnClickBtnClaim() {
  // Copied, so the reply is matched to the code that was sent even if the field changes meanwhile.
  std::string code = inputCode->GetText();
  APIHandler::Instance().Send(
      APIClaimGiftCode(code),
      {this, [this, code](const APIClaimGiftCodeResult& reply) { OnReply(code, reply); }},
      {.showIndicator = true});
}

static const char* MessageOf(const std::string& status) {
  // Any status other than these three, an empty one included, gives the general error.
  return status == "1"   ? "Setting/gift_not_available"
         : status == "2" ? "Setting/gift_claimed"
         : status == "3" ? "Setting/gift_limited"
                         : "Setting/gift_error";
}

void UIGiftCode::OnReply(const std::string& code, const APIClaimGiftCodeResult& reply) {
  if (!reply.isAnswer) return UIUtils::UnExpectedErrorNotice();
  std::string gift = ServerGift::OfCode(code);
  // The note on this device outweighs the server: a code already noted is reported as claimed even
  // if the reply is a success.
  bool isMine = ServerGift::Has(gift);
  if (!reply.IsSucessRequest() || isMine) {
    MessageBoxData box;
    box.title = "notice";
    box.message = isMine ? "Setting/gift_claimed" : MessageOf(reply.status);
    box.yesText = "btn_ok";
    box.hideCloseBtn = box.disableClickOutSide = true;
    // The field is emptied when the message is confirmed, ready for another code.
    box.chooseYes = {this, &UIGiftCode::Empty};
    return UIUtils::ShowMsgBox(box);
  }
  // Without a reward that can be read the code is not used up: it can be claimed again once that is mended.
  std::vector<GameRewardItem> rewards = GameUtils::GetRewardFromServer(reply.reward);
  if (rewards.empty()) return UIUtils::UnExpectedErrorNotice();
  // The field is emptied and the popup closed in the callback, not right after the call.
  ServerGift::Claim({gift}, rewards, {{"gift_code", code}, {"detail", "claim gift code"}},
                    {this, [this] {
                       Empty();
                       OnClickBtnClose();
                     }});
  // Both codes are compared in the form OfCode gives them.
  if (gift == ServerGift::OfCode(TableGlobal::Get().giftcodeFanpage)) UISupport::SetKeyClaimedFanpage();
}
