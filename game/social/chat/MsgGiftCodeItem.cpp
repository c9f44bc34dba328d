/*
 * Shows a gift code in the chat and lets the player claim it. Init fills the item and shows the
 * button, a click hides it and sends the claim, and OnReply either grants the rewards or brings
 * the button back.
 */
#include "game/social/chat/MsgGiftCodeItem.h"

#include "game/data/GameUtils.h"
#include "game/server/mail/APIGiftCode.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"

COMPONENT(MsgGiftCodeItem);

void MsgGiftCodeItem::OnCreate() { btnClaim->AddListener({this, &MsgGiftCodeItem::OnClickClaim}); }

void MsgGiftCodeItem::Init(const ChatGiftCodeData& data) {
  chatGiftCodeData_ = data;
  bool showsCode = data.gift_code_type == 1;
  msgType1->SetActive(!showsCode);
  msgType2->SetActive(showsCode);
  txtGiftCode->SetText(data.giftcode);
  btnClaim->node().SetActive(true);
  UpdateTextClaim(data);
}

void MsgGiftCodeItem::UpdateTextClaim(const ChatGiftCodeData& data) {
  I18nExtension::SetTextI18n(txtTotalClaim.Get(), "Chat/gift_code_claim2",
                             {{"TOTAL", std::to_string(data.ClaimsLeft())}});
}

void MsgGiftCodeItem::OnClickClaim() {
  if (!GameUtils::HasInternet()) return TipText::Create(&btnClaim->node(), TipDirection::Up, "no_internet");
  // Hidden before the request goes out, so that a second tap cannot send the same claim again.
  btnClaim->node().SetActive(false);
  // The reply is handled with this copy, since Init may have given the item another code by then.
  std::string code = chatGiftCodeData_.giftcode;
  APIHandler::Instance().Send(
      APIClaimGiftCode(code),
      {this, [=, this](const APIClaimGiftCodeResult& reply) { OnReply(code, reply); }},
      {.onFailed = {this, [this](int64_t, const std::string&) { btnClaim->node().SetActive(true); }},
       .showIndicator = true});
}

void MsgGiftCodeItem::OnReply(const std::string& code, const APIClaimGiftCodeResult& reply) {
  std::string gift = ServerGift::OfCode(code);
  // A gift that is already held is not granted a second time.
  if (!reply.IsSucessRequest() || ServerGift::Has(gift)) return btnClaim->node().SetActive(true);
  // Without a reward that can be read the code is not used up.
  std::vector<GameRewardItem> rewards = GameUtils::GetRewardFromServer(reply.reward);
  if (rewards.empty()) {
    btnClaim->node().SetActive(true);
    return UIUtils::UnExpectedErrorNotice();
  }
  constexpr const char* kCause = "CHAT_CLAIM_GIFT_CODE";
  // The button stays hidden from here on, until Init fills the item again.
  ServerGift::Claim({gift}, rewards, {{"change_type", kCause}});
  GameAnalytics::TrackEvent(kCause, {{"change_type", kCause}});
}
