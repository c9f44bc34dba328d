/*
 * Declares a popup that is driven by two events: the end of the event time swaps the start button
 * for its greyed twin, and the arrival of player data moves on to the race.
 */
#pragma once

#include "engine/canvas/Text.h"
#include "game/core/events/RaceEvents.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventChefRace {

// Tells what the coming round is about, and begins it.
class UIChefRaceIntro : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIChefRaceIntro;

  Ref<Text> txtDesc;
  Ref<Button> btnStart, btnStartDis, btnInfo;
  Ref<UIPiggyBankInfor> uiInfo;

  void InitEvents() override;
  void OnStart() override;

  FIELDS(UIChefRaceIntro, txtDesc, btnStart, btnStartDis, btnInfo, uiInfo)

 private:
  void ShowButtons();
  void OnClickBtnStart();
  void OnEventTimeEvent(EventTimeEnded) { ShowButtons(); }
  void OnGetPlayerData(GetPlayerDataEvent event);
};

}  // namespace EventChefRace
