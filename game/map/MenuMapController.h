#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Layout.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"

// The map's side menu: a button that unfolds a row of others.
class MenuMapController : public SingletonOnce<MenuMapController>, public Arranger {
 public:
  Ref<Node> gridBtn, bgMenu;
  Ref<Button> btnMenu;
  Ref<Node> redDot;            // on the menu, while one of the buttons that it hides has news
  OptionalRef<Node> counters;  // the balances beside it
  float widthSingleBtn = 120, timeAnim = 0.2f;

  void OnStart() override;
  void Arrange() override;
  // After buttons have come or gone.
  void Refresh();
  // Opens or closes it; with forceShow it only opens, so that a button in it can be pointed at.
  void OnClickBtnMenu(bool forceShow = false);
  bool IsOpen() const { return isShow_; }

  FIELDS(MenuMapController, gridBtn, bgMenu, btnMenu, redDot, counters, widthSingleBtn, timeAnim)

 private:
  void OnClick();
  void ShowPart(float part);
  void FitBesideCounters();
  void HideCovered();

  bool isShow_ = false;
  float openWidth_ = 0, screenWidth_ = 0;
  long count_ = -1;  // of the buttons that are shown
};
