#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "engine/time/Tween.h"
#include "game/core/events/ServerEvents.h"
#include "game/map/PlayButton.h"
#include "game/ui/messages/HintText.h"
#include "game/ui/popups/MapBehind.h"

// The map screen: the Play button with the next level's number, and the ways to everything else. Absent
// outside of the map. Its four groups slide out of the picture while popups are open.
class UIMap : public MapBehind, public PlayButton {
 public:
  static UIMap* Instance() { return static_cast<UIMap*>(MapBehind::Instance()); }

  Ref<Node> uiTop, uiBot, uiLeft, uiRight;
  Ref<Button> btnPlay2;
  Ref<Button> btnPlay;  // these two are for testers
  Ref<InputField> inputLevel;
  Ref<Node> preventTouch, handTouch;

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  void UpdateUi();
  void OnClickBtnPlay(Action<> nextAction = {});
  void OnClickBtnUpgrade();
  void RefreshButtonOnMap() override;
  // Explains a button that cannot be used yet, or what it counts. The next tap takes the hint away.
  HintText* ShowHint(const Node& button, const std::string& term, const I18nParams& params,
                     bool isBelow = false);
  void CheckShowBtnPlayCheat();

  // Begins the next level, or says what is in the way. True when the player is asked what to take along.
  static bool Play(int level, bool isHideReplay, Action<> onHide = {});
  // Asks what to take along into a level, and goes there.
  static void OpenLevelGoal(int level, Action<> onHide = {});

  void HideUI() override;
  void ShowUI() override;
  void ForceShowUIMap();
  bool IsShown() const { return isShow_; }
  void ShowPreventTouch() override;
  void HidePreventTouch() override;
  void CheckInvokeAutoPopup() override;

  FIELDS(UIMap, uiTop, uiBot, uiLeft, uiRight, btnPlay2, skeletonBtnPlay, txtLevel, txtLevelHard, btnPlay,
         inputLevel, preventTouch, handTouch)

 private:
  static constexpr float timeIn = 0.22f, timeOut = 0.15f;

  void OnClickPlay() { OnClickBtnPlay(); }
  void OnClickBtnPlay2();
  void OnMapChange(OnMapChangeEvent event);
  void LoadButtons(const std::string& folder, Node* into, Node* besidePlay = nullptr);
  void CatchUpBalances();
  void HideHint();
  void RememberHomes();
  void StopSliding();
  void FadeButtons(float alpha);
  Routine SlideIn();
  void StartIdleTimer();
  void OnIdle();
  void OnPress();

  bool isShow_ = true, isGetPos_ = false;
  Vec3 startPosTop_, startPosBot_, startPosLeft_, startPosRight_;
  RoutineHandle slidingIn_;
  Ref<HintText> hint_;
  Ref<const Node> hinted_;  // the button that the hint speaks of
  double hintChanged_ = 0;  // when it came or went
  Tween tNoTouch_;
  bool isIdle_ = false;  // nobody has touched it for a while
};
