#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

namespace EventEndless {

// Presents the endless challenge, once for each, and leads to its boards however it is closed.
class UIEndlessIntro : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIEndlessIntro;

  Ref<Button> btnStart, btnInfor;
  Ref<Text> txtContent;
  Ref<Countdown> timeLeft;
  Ref<UIPiggyBankInfor> uiInfor;

  void InitEvents() override;
  void OnStart() override;
  void OnClickBtnClose() override { CloseAndShowLeader(); }
  void OnClickBtnOutSide() override { CloseAndShowLeader(); }

  FIELDS(UIEndlessIntro, btnStart, btnInfor, txtContent, timeLeft, uiInfor)

 private:
  void CloseAndShowLeader();
  void ShowLeader();
};

}  // namespace EventEndless
