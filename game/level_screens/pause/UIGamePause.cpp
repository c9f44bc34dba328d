/*
 * Runs the pause popup from its set-up to one of two ways out. The resuming taps meet in GoOn,
 * which unpauses the level, while Quit leaves it paused and hands over to the lose-heart popup or,
 * in endless mode, to the handling of a lost game. The sound and music switches keep no state of
 * their own: the stored volumes decide which button is shown.
 */
#include "game/level_screens/pause/UIGamePause.h"

#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/pause/UILoseHeart.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UIGamePause);

using GamePlay::GamePlayManager;

void UIGamePause::OnEnable() {
  uiHelper->SetActive(false);
  ShowSwitches();
}

void UIGamePause::ShowSwitches() {
  bool hasSound = AudioConstant::GetSoundVolume() > 0, hasMusic = AudioConstant::GetMusicVolume() > 0;
  btnSound->node().SetActive(hasSound);
  btnSoundOff->node().SetActive(!hasSound);
  btnMusic->node().SetActive(hasMusic);
  btnMusicOff->node().SetActive(!hasMusic);
}

void UIGamePause::OnStart() {
  UIPopup::OnStart();
  // Only the booster row depends on this check; the recommendation below is made either way.
  if (!BoosterController::IsAnyOpen()) HideBoosters();
  boosterController->RecommendBoost(GamePlayManager::Instance()->currentLevelData);
}

// A row of locks says nothing to who has met no booster yet.
void UIGamePause::HideBoosters() {
  boosters->SetActive(false);
  // Takes the row's height off the popup: a row of 150 turns a root of 900 into 750. Each call
  // shrinks the root again, so one per popup is enough.
  root->SetSize(root->Size() - Vec2{0, boosters->Size().y});
}

void UIGamePause::InitEvents() {
  btnContinue->AddListener({this, [this] { GoOn("PauseContinue"); }});
  btnQuit->AddListener({this, &UIGamePause::Quit});
  // btnCloseHelp is not wired here, since OpenHelp does that whenever the page opens.
  btnHelp->AddListener({this, &UIGamePause::OpenHelp});
  btnSound->AddListener({this, [this] { SetSound(false); }});
  btnSoundOff->AddListener({this, [this] { SetSound(true); }});
  btnMusic->AddListener({this, [this] { SetMusic(false); }});
  btnMusicOff->AddListener({this, [this] { SetMusic(true); }});
}

void UIGamePause::GoOn(const char* trackedAs) {
  GamePlayManager::Instance()->UnPause();
  OnHideAnimation();
  EventManager::Fire(GamePauseContinueEvent{});
  GameAnalytics::TrackEvent(trackedAs);
}

void UIGamePause::SetSound(bool isOn) {
  // Set before ShowSwitches, which reads the volume back to pick the button.
  AudioConstant::SetSoundVolume(isOn ? 1.f : 0.f);
  ShowSwitches();
  AudioManager::Instance().PlayButtonAudio();  // the tap that switches it on was silent
}

void UIGamePause::SetMusic(bool isOn) {
  AudioManager& audio = AudioManager::Instance();
  AudioConstant::SetMusicVolume(isOn ? 1.f : 0.f);
  ShowSwitches();
  if (isOn) {
    // Held until the level goes on.
    audio.PlayAudio(AudioConstant::Bg_Gameplay);
    audio.PauseSingleAudio(AudioConstant::Bg_Gameplay);
  } else {
    audio.StopSingleAudio(AudioConstant::Bg_Gameplay);
  }
}

void UIGamePause::OpenHelp() {
  boosterController->HideHintText();
  uiHelper->SetActive(true);
  for (size_t i = 0; i < listItemHelp.size(); ++i) {
    listItemHelp[i]->Hide();
    // The items follow each other at 0, 0.2, 0.4 seconds and so on.
    listItemHelp[i]->ShowAnim(static_cast<float>(i) * 0.2f);
  }
  // The tap that has opened the page must not close it.
  Tween::Delay(this, 0.2f, [this] {
    btnCloseHelp->AddListener({this, &UIGamePause::CloseHelp});
  }).UseRealTime();
  GameAnalytics::TrackEvent("ClickHelpButton");
}

void UIGamePause::CloseHelp() {
  uiHelper->SetActive(false);
  // OpenHelp adds the listener anew, so one left here would make a later tap call CloseHelp twice.
  btnCloseHelp->RemoveAllListeners();
}

void UIGamePause::Quit() {
  OnHideAnimation();
  if (GamePlayManager::IsEndless()) {
    // The run is over before anything in it can move again.
    GamePlayManager::Instance()->HandleGameLose();
    return;
  }
  // No heart is taken yet; that waits for the answer in UILoseHeart.
  Popups::Open<UILoseHeart>();
  EventManager::Fire(GamePauseQuitEvent{});
}
