/*
 * Drives an item through its flow of states by means of a clock. DoWorking takes the cooking time
 * from ShowFoodTimer and starts the clock; when it is full, OnCooked moves the state on and either
 * ends there or lets StandReady decide about burning. OnBurnt then takes the last step. The state
 * itself is held by the item and read through ItemState, while isGoBurn and isBurn tell a second
 * chance what there is to undo.
 */
#include "game/gameplay/items/ShowFoodTimer.h"

#include "game/core/EventManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(ShowFoodTimer);
COMPONENT(ShowTimerWhenChangeState);
COMPONENT(ShowTimerWhenCreat);

using GamePlay::GamePlayManager;
using GamePlay::TutorialController;

void ShowFoodTimer::Show(const Ref<Node>& part, bool shown) {
  if (part) part->SetActive(shown);
}

void ShowFoodTimer::OnEnable() {
  LevelComponent::OnEnable();
  // An item that is shown again starts without the effects and smoke of its last use.
  OnResetLevel();
}

void ShowFoodTimer::OnDisable() {
  LevelComponent::OnDisable();
  // StopSoundCook asks for the manager's instance, so it is called only while there is one.
  if (AudioManager::HasInstance()) StopSoundCook();
}

float ShowFoodTimer::GetTimePlay() const {
  const UpgradeData* row = Kitchen::Row(timeConfigItem);
  float time = row && !GamePlayManager::boostData.instantCook ? row->productionTime : 0;
  float given = -1;
  // A lesson can only shorten the time: with 8 seconds in the row, a given 3 is taken and a given
  // 10 is ignored. After instantCook the time is 0 and stays so.
  if (!timeConfigItem.empty() && TutorialController::IsOverrideTimer(timeConfigItem, given) && given != -1 &&
      given < time)
    time = given;
  return time;
}

void ShowFoodTimer::Play(float time, Action<> onFinish) {
  timer->Doing(time, this, {this, [this, onFinish] {
                              // The callback comes first, so that listeners to the event find what
                              // it did, such as the new state set by OnCooked.
                              onFinish();
                              if (fireCookDoneEvent) EventManager::Fire(GamePlay::FoodCookDoneEvent{});
                            }});
}

void ShowFoodTimer::ForceKill() {
  if (!timer) return;
  StopSoundCook();
  // This also switches the clock's node off, which makes IsPlaying false.
  timer->OnResetLevel();
  HideSmoke();
}

void ShowFoodTimer::PlayAnimFastCook() {
  // Off and on again, so that an effect still showing from the last time is enabled anew.
  Show(fastCookAnim, false);
  Show(fastCookAnim, true);
  ShowSmoke();
}

void ShowFoodTimer::PlaySoundCook() {
  if (!soundCook.empty()) AudioManager::Instance().PlayFor(this, soundCook);
}
void ShowFoodTimer::StopSoundCook() {
  if (!soundCook.empty()) AudioManager::Instance().StopFor(this, soundCook);
}
void ShowFoodTimer::PlaySoundBurn() {
  if (!soundBurn.empty()) AudioManager::Instance().PlayAudio(soundBurn);
}

void ShowFoodTimer::OnResetLevel() {
  Show(fastCookAnim, false);
  HideSmoke();
  HideSmokeBurn();
}

void CookCycle::OnEnable() {
  LevelComponent::OnEnable();
  EventManager::Subscribe(this, &CookCycle::OnSecondChanceAfterBurn);
  TutorialController::onUnPauseTimeCus.Add({this, &CookCycle::OnLessonOver});
}
void CookCycle::OnDisable() {
  LevelComponent::OnDisable();
  EventManager::Unsubscribe(this, &CookCycle::OnSecondChanceAfterBurn);
  TutorialController::onUnPauseTimeCus.Remove({this, &CookCycle::OnLessonOver});
}
void CookCycle::OnPauseGame() {
  // A burnt item's puppet goes on moving during a pause.
  if (auto* skeleton = GetComponent<SkeletonController>(); skeleton && !isBurn) skeleton->Pause();
}
void CookCycle::OnUnPause() {
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->UnPause();
}

void CookCycle::SetNext() {
  // The present state is the key: with "raw>cooked" an item in "raw" goes to "cooked", and one
  // whose state starts no step stays as it is.
  const FlowData* next = Flow() ? Flow()->GetFlowData(ItemState::Of(node())) : nullptr;
  if (next) ItemState::Set(node(), next->animTo);
}

void CookCycle::DoWorking() {
  isGoBurn = isBurn = false;
  if (!Timer() || !ItemState::Has(node())) return;
  float time = Timer()->GetTimePlay();
  Timer()->Play(time, {this, &CookCycle::OnCooked});
  // With no time to wait, Play has already run OnCooked when it returns. The smoke shown here
  // would be hidden by ForceKill if this came earlier.
  if (time <= 0) Timer()->PlayAnimFastCook();
}

void CookCycle::OnCooked() {
  // Read before SetNext, which changes the state: for "raw>cooked!" a later lookup would search
  // for a step that starts at "cooked" and lose the burn mark.
  const FlowData* step = Flow() ? Flow()->GetFlowData(ItemState::Of(node())) : nullptr;
  SetNext();
  if (!step || !step->canGoToBurn) return Timer()->ForceKill();
  StandReady();
}

void CookCycle::StandReady() {
  // A lesson goes before the booster: the clock is put away and OnLessonOver comes back to this
  // choice.
  if (TutorialController::hasTut) return Timer()->ForceKill();
  if (GamePlayManager::boostData.noBurnt) return Timer()->ShowStatusNoBurn();
  WaitToBurn();
}

// Nothing burns while somebody learns; what was done meanwhile and still stands there has its time from now
// on.
void CookCycle::OnLessonOver() {
  const FlowData* before = Flow() ? Flow()->GetFlowDataBefore(ItemState::Of(node())) : nullptr;
  // An item in "cooked" qualifies through "raw>cooked!", the step that led there. One whose clock
  // still shows is left alone.
  if (!TutorialController::hasTut && before && before->canGoToBurn && Timer() && !Timer()->IsPlaying())
    StandReady();
}

void CookCycle::WaitToBurn() {
  isGoBurn = true;
  Timer()->PlayDoneStatus({this, &CookCycle::OnBurnt});
}

void CookCycle::OnBurnt() {
  SetNext();
  isGoBurn = false;
  isBurn = true;
  Timer()->ForceKill();
}

// What was about to burn gets its whole time again, and what is burnt is ready once more.
void CookCycle::OnSecondChanceAfterBurn(GamePlay::BuyNSCBurntCase) {
  // The flag alone is not enough, since the clock may have been put away by a reset in the
  // meantime.
  if (isGoBurn && Timer()->IsPlaying()) {
    Timer()->ForceKill();
    WaitToBurn();
  } else if (isBurn) {
    Timer()->ForceKill();
    Timer()->HideSmokeBurn();
    isBurn = false;
    // The burnt state is looked up as the end of a step: with "cooked>burnt" the item goes back to
    // "cooked" and waits again.
    const FlowData* before = Flow() ? Flow()->GetFlowDataBefore(ItemState::Of(node())) : nullptr;
    if (!before) return;
    ItemState::Set(node(), before->animStart);
    WaitToBurn();
  }
}

void ShowTimerWhenChangeState::SetUpAnimStart(const std::string& anim) {
  // The movement gets the same length as the cooking, so the puppet and the clock finish together.
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->PlayAnim(anim, Timer()->GetTimePlay());
}

void ShowTimerWhenCreat::OnEnable() {
  // Each enabling begins a new cycle, with both burn flags cleared.
  DoWorking();
  CookCycle::OnEnable();
}

void ShowTimerWhenCreat::DoWorkingToBurn(const std::string& animFrom, float fillStart, float timeToGoBurn) {
  // Set first, because SetNext at the end looks for the step that starts from this state.
  ItemState::Set(node(), animFrom);
  Timer()->PlayDoneStatusTut({this,
                              [this] {
                                SetNext();
                                Timer()->ForceKill();
                              }},
                             fillStart, timeToGoBurn);
}
