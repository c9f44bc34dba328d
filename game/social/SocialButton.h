#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/ChatEvents.h"
#include "game/map/MapButton.h"

namespace Social {

// The map's way to the teams. Its red dot says that somebody has written.
class SocialButton : public SingletonOnce<SocialButton, MapButton> {
 public:
  void OnCreate() override;
  void OnClickBtnSocial();

 protected:
  bool HasNews() override;
  void Open() override { OnClickBtnSocial(); }

 private:
  void OnNewMessage(ChatNewMsgEvent) { Refresh(); }
  void OnRead(ChatNewMsgReadEvent) { Refresh(); }
};

}  // namespace Social
