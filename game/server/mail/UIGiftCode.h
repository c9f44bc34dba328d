#pragma once

#include "engine/canvas/InputField.h"
#include "game/server/settings/InnerPanel.h"

struct APIClaimGiftCodeResult;

// Where the player types a gift code in.
class UIGiftCode : public InnerPanel {
 public:
  Ref<Button> btnClaim;
  Ref<Node> btnClaimDis;  // in its place until there can be a code
  Ref<InputField> inputCode;
  int minText = 8, maxText = 30;

  void OnStart() override;
  void OnClickBtnClaim();

  FIELDS(UIGiftCode, btnClaim, btnClaimDis, inputCode, minText, maxText)

 private:
  void OnValidInputField(std::string typed);
  void OnReply(const std::string& code, const APIClaimGiftCodeResult& reply);
  void Empty() { inputCode->SetText(""); }
};
