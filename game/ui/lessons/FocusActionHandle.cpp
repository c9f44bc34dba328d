/*
 * Turns raw touches on one hole into a tap, a double tap or a hold, and reports them to
 * UIFocusHelper with focusIndex. The double tap check goes before the hold check; with neither, a
 * press reports at once, without waiting for the release.
 */
#include "game/ui/lessons/FocusActionHandle.h"

#include "engine/canvas/DoubleTap.h"
#include "engine/time/Time.h"
#include "game/ui/lessons/UIFocusHelper.h"

COMPONENT(FocusActionHandle);

void FocusActionHandle::OnPointerDown(const PointerEvent& event) {
  DoubleTap::Spend(event.position);
  if (isCheckDoubleTap) {
    bool isSecond =
        doubleTapInitialized && static_cast<float>(Time::RealNow()) - firstTapTime < timeBetweenTaps;
    // Cancels the waiting single tap, so a double tap is not reported as a single one too.
    StopRoutine(singleTap_);
    if (isSecond) {
      doubleTapInitialized = false;
      return UIFocusHelper::Instance().OnDoubleClickFocus(focusIndex);
    }
    doubleTapInitialized = true;
    firstTapTime = static_cast<float>(Time::RealNow());
    singleTap_ = StartRoutine(SingleTapLater());
  } else if (isCheckHold) {
    isTouching = true;
    timeTouching = 0;
    hold_ = StartRoutine(WatchHold());
  } else {
    SingleTap();
  }
}

void FocusActionHandle::OnPointerUp(const PointerEvent&) { EndTouch(); }
void FocusActionHandle::OnDisable() {
  EndTouch();
  doubleTapInitialized = false;
}

Routine FocusActionHandle::SingleTapLater() {
  co_await RealSeconds(timeBetweenTaps);
  SingleTap();
}

void FocusActionHandle::SingleTap() {
  doubleTapInitialized = false;
  UIFocusHelper::Instance().OnClickFocus(focusIndex);
}

Routine FocusActionHandle::WatchHold() {
  while (isTouching) {
    timeTouching += 0.1f;
    // The 0.01 absorbs float error from adding 0.1 repeatedly. The first step counts before any
    // wait, so a timeHold of 0.6 is reached on the sixth step, after five waits.
    if (timeTouching > timeHold - 0.01f) {
      isTouching = false;
      UIFocusHelper::Instance().OnHoldFinishFocus(focusIndex);
      co_return;
    }
    co_await RealSeconds(0.1);
  }
}

void FocusActionHandle::EndTouch() {
  StopRoutine(hold_);
  isTouching = false;
  timeTouching = 0;
}
