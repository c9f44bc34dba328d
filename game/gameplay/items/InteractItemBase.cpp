/*
 * Turns presses into calls on the items of a kitchen. TouchArea takes the press, tells single from
 * double ones and calls its listeners; InteractItemBase binds itself to one of the two lists in
 * OnCreate, according to its clickType. Each accepted press calls actionMouseDown, so both presses
 * of a double click also reach items that listen for single ones.
 */
#include "game/gameplay/items/InteractItemBase.h"

#include "game/core/device/AudioConstant.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(TouchArea);

using GamePlay::GamePlayManager;
using GamePlay::TutorialController;

void TouchArea::OnPointerDown(const PointerEvent&) {
  if (GamePlayManager::hasGameResult || GamePlayManager::finishCountTime || GamePlayManager::isPreventTouch ||
      TutorialController::hasTut || TutorialController::isSpecialTut ||
      !PopupManager::Instance().IsNoActivePopup())
    return;
  if (!tResetDoubleClick_.IsAlive()) countClick_ = 0;  // what a lesson has counted ends with it
  Touch();
  AudioManager::Instance().PlayAudio(AudioConstant::TapTopping);
}

void TouchArea::OnMouseDownTut() {
  if (Touch() && TutorialController::Instance()) TutorialController::Instance()->OnDoubleClickEvent();
  tResetDoubleClick_.Kill();  // whoever learns it may take their time
}

bool TouchArea::Touch() {
  actionMouseDown();
  if (actionDoubleClick.IsEmpty()) return false;
  tResetDoubleClick_.Kill();
  // The comparison sees the count from before this press. The first press finds 0, leaves 1 and
  // starts the 0.25 seconds; a second within that time finds 1 and fires. A later one finds 0
  // again, because the delay has reset it.
  if (std::exchange(countClick_, countClick_ + 1) == 1) {
    countClick_ = 0;
    actionDoubleClick();
    return true;
  }
  tResetDoubleClick_ = Kitchen::After(this, timeCheckDoubleClick, {this, [this] { countClick_ = 0; }});
  return false;
}

void InteractItemBase::OnCreate() {
  if (!touchArea) touchArea = node().GetInParents<TouchArea>();
  if (touchArea) {
    // The listeners stay bound while the item is disabled, so they ask for its state at the press.
    if (clickType == ClickType::Click)
      touchArea->actionMouseDown.Add({this, [this] {
                                        if (IsActiveAndEnabled()) OnTouchButton();
                                      }});
    else
      touchArea->actionDoubleClick.Add({this, [this] {
                                          if (IsActiveAndEnabled()) OnDoubleClickButton();
                                        }});
  }
  if (pulse.empty()) pulse.push_back(&node());
  // restScales_ runs parallel to pulse, and ZoomFx uses one index for both.
  for (const Ref<Node>& part : pulse) restScales_.push_back(part->Scale());
}

void InteractItemBase::ZoomFx() {
  // Quick taps end the running pulses, and the new ones are given the scales noted at creation,
  // not a half-swollen one.
  for (Tween& running : sequences_) running.Kill();
  sequences_.clear();
  for (size_t i = 0; i < pulse.size(); ++i)
    if (pulse[i] && restScales_[i].x != 0) sequences_.push_back(Kitchen::Pulse(*pulse[i], restScales_[i]));
}

std::string InteractItemBase::NameInRequests(bool checkMultiChild) const {
  return checkMultiChild ? node().parent()->name + std::to_string(node().SiblingIndex()) : node().name;
}
