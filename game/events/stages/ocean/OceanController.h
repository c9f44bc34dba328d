#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/OceanEvents.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/events/stages/ocean/SideBar.h"
#include "game/map/MapButton.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

namespace EventOcean {

// The event's popup: missions, the board, the exchange and the shop behind four tabs.
class OceanController : public SingletonOnce<OceanController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIAmazingOcean;

  Ref<Button> btnInfo;
  Ref<UIPiggyBankInfor> uiInfo, uiShowLastTime;
  Ref<UI::SideBar> sideBar;
  Ref<GameTab::GameBoardController> gameBoardController;
  Ref<Node> tipTextPos;  // tips are shown in it, above everything
  Ref<Countdown> timeLeft;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnOutSide() override { ClosePopup(); }
  void OnClickBtnClose() override { ClosePopup(); }
  void OnClickBtnInfo();
  void ShowLastTimePopup();
  void ClosePopup();
  // Says above a button why it cannot be used.
  static void Tip(const Node& button, const std::string& term);

  FIELDS(OceanController, btnInfo, uiInfo, uiShowLastTime, sideBar, gameBoardController, tipTextPos, timeLeft)
};

// The map's way to the event, with the time that is left. Shown once the player has met the event.
class EventController : public SingletonOnce<EventController, MapButton> {
 public:
  void OnCreate() override;

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;
};

}  // namespace EventOcean
