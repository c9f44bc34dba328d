#pragma once

#include <memory>

#include "game/core/events/ChatEvents.h"
#include "game/map/MapButton.h"
#include "game/social/chat/ChatGiftCodeData.h"

// The map's way into the team's chat. Its red dot is out once the player has opened the chat, and comes back
// when somebody else writes. A bubble tells of a gift code.
class ChatButton : public MapButton {
 public:
  OptionalRef<Node> newGiftCode;
  OptionalRef<Text> txtGiftCode;

  void OnCreate() override;
  void OnStart() override;
  void HideNewGiftCode();
  static bool CheckHasKeyClickChat();  // has opened it before

  FIELDS(ChatButton, newGiftCode, txtGiftCode)

 protected:
  bool CanShow() override;
  bool HasNews() override { return hasNews_; }
  void Open() override;

 private:
  void OnNewMessage(ChatNewMsgEvent event);
  void OnRead(ChatNewMsgReadEvent event);
  void OnCanClaim(ChatCheckGiftCodeEvent event);
  void OnGiftCode(ChatGetGiftCodeEvent event);
  void RefreshGiftCode();
  void CheckWindow();

  bool hasNews_ = false, isCanlaimOld_ = false;
  std::shared_ptr<ChatGiftCodeData> currentGiftCode_;
  Tween checking_;
};
