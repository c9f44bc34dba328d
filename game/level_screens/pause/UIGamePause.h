/*
 * Declares the pause popup, in which a tap outside and the close button resume the level just as
 * the continue button does, each under its own tracking name.
 */
#pragma once

#include <vector>

#include "game/level_screens/pause/GameHelpItem.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// A paused level: go on, get help, switch sound and music, add a booster, or quit.
class UIGamePause : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGamePause;

  // Sound and music have two buttons each, one shown while it is on and one while it is off;
  // ShowSwitches keeps exactly one of each pair visible.
  Ref<Button> btnQuit, btnContinue, btnSound, btnSoundOff, btnMusic, btnMusicOff, btnHelp, btnCloseHelp;
  Ref<Node> uiHelper, boosters;
  // OpenHelp brings these in one after another, in list order.
  std::vector<Ref<GameHelpItem>> listItemHelp;
  Ref<BoosterController> boosterController;

  void OnEnable() override;
  void OnStart() override;
  void InitEvents() override;
  void OnClickBtnOutSide() override { GoOn("PauseOutSide"); }
  void OnClickBtnClose() override { GoOn("PauseClose"); }

  FIELDS(UIGamePause, btnQuit, btnContinue, btnSound, btnSoundOff, btnMusic, btnMusicOff, btnHelp,
         btnCloseHelp, uiHelper, boosters, listItemHelp, boosterController)

 private:
  void GoOn(const char* trackedAs);
  void HideBoosters();
  void ShowSwitches();
  void SetSound(bool isOn);
  void SetMusic(bool isOn);
  void OpenHelp();
  void CloseHelp();
  void Quit();
};
