#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/map/PlayButton.h"

// The map screen: the Play button with the next level's number, and the ways to everything else. Absent
// outside of the map. Its four groups slide out of the picture while popups are open.
class UIMap : public SingletonOnce<UIMap>, public PlayButton {
 public:
  Ref<Node> uiTop, uiBot, uiLeft, uiRight;
  Ref<Button> btnPlay2, btnUpgrade, btnWorldMap, btnSetting;
  Ref<Node> notiUpgrade;  // something can be bought there
  Ref<Button> btnPlay;    // these two are for testers
  Ref<InputField> inputLevel;
  Ref<Node> preventTouch, handTouch;

  void OnEnable() override;
  void OnStart() override;
  void OnDestroy() override;

  void UpdateUi();
  void OnClickBtnPlay(Action<> nextAction = {});
  void OnClickBtnUpgrade();
  void RefreshButtonOnMap();
  void CheckShowBtnPlayCheat();

  // Begins the next level, or says what is in the way. True when the player is asked what to take along.
  static bool Play(int level, bool isHideReplay, Action<> onHide = {});
  // Asks what to take along into a level, and goes there.
  static void OpenLevelGoal(int level, Action<> onHide = {});

  void HideUI();
  void ShowUI();
  void ForceShowUIMap();
  // Between these, taps on the map do nothing.
  void ShowPreventTouch();
  void HidePreventTouch();

  FIELDS(UIMap, uiTop, uiBot, uiLeft, uiRight, btnPlay2, btnUpgrade, btnWorldMap, btnSetting, notiUpgrade,
         skeletonBtnPlay, txtLevel, txtLevelHard, btnPlay, inputLevel, preventTouch, handTouch)

 private:
  static constexpr float timeIn = 0.22f, timeOut = 0.15f;

  void OnClickPlay() { OnClickBtnPlay(); }
  void OnClickBtnPlay2();
  void OnClickBtnWorldMap();
  void OnClickBtnSetting();
  void OnMapChange(OnMapChangeEvent event);
  void OnUpgradeItem(UpgradeItemEvent event);
  void RememberHomes();
  void StopSliding();
  Routine SlideIn();
  void StartIdleTimer();
  void OnIdle();
  void OnPress();

  bool isShow = true, isGetPos = false;
  Vec3 startPosTop, startPosBot, startPosLeft, startPosRight;
  RoutineHandle slidingIn_;
  Tween tHidePrevent, tNoTouch;
};
