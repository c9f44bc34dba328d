#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/social/chat/ChatGiftCodeData.h"

struct APIClaimGiftCodeResult;

// Offers a gift code to the first who claim it. It is no message: whoever has such an offer makes the row.
class MsgGiftCodeItem : public Component {
 public:
  Ref<Node> msgType1, msgType2;  // without the code, and with it
  Ref<Text> txtTotalClaim, txtGiftCode;
  Ref<Button> btnClaim;

  void OnCreate() override;
  void Init(const ChatGiftCodeData& data);
  void UpdateTextClaim(const ChatGiftCodeData& data);

  FIELDS(MsgGiftCodeItem, msgType1, msgType2, txtTotalClaim, txtGiftCode, btnClaim)

 private:
  void OnClickClaim();
  void OnReply(const std::string& code, const APIClaimGiftCodeResult& reply);

  ChatGiftCodeData chatGiftCodeData_;
};
