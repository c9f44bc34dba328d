/*
 * Fills the clock's bars with tweens and calls back when one is full. Doing runs the cooking bar
 * and remembers its ShowFoodTimer as the owner, through which later steps reach sound and smoke;
 * DoingDoneStatus then runs the burning bar. Both keep their tween in tweenDoing_, so one handle
 * serves for pausing, killing and completing, and bar_ tells which of the two it is. The end of
 * the burning is kept as an action, so that a second chance can start the bar again with it.
 */
#include "game/gameplay/items/TimerItem.h"

#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/items/ShowFoodTimer.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(TimerItem);

using GamePlay::GamePlayManager;

// The warning swells around this scale and returns to it, so it is taken before anything has
// pulsed.
void TimerItem::OnCreate() { startScale_ = node().Scale(); }

void TimerItem::OnEnable() {
  LevelComponent::OnEnable();
  // The end of the game puts the clock away just as a reset does.
  GamePlayManager::onGameFinish.Add({this, &TimerItem::OnResetLevel});
  EventManager::Subscribe(this, &TimerItem::OnSecondChanceAfterTrash);
  EventManager::Subscribe(this, &TimerItem::OnStageChange);
  ReadBurnTime();
}
void TimerItem::OnDisable() {
  LevelComponent::OnDisable();
  GamePlayManager::onGameFinish.Remove({this, &TimerItem::OnResetLevel});
  EventManager::Unsubscribe(this, &TimerItem::OnSecondChanceAfterTrash);
  EventManager::Unsubscribe(this, &TimerItem::OnStageChange);
}
// RunBurn reads this value when it starts a bar, so a change of stage counts from the next bar on.
void TimerItem::ReadBurnTime() { timeBurn_ = GamePlayDataManager::hardLevelCurrent.time_burn; }

void TimerItem::ShowBar(Bar bar) {
  bar_ = bar;
  auto show = [](const auto& part, bool shown) {
    if (part) part->SetActive(shown);
  };
  if (fillNormal) fillNormal->node().SetActive(bar == Bar::Cooking);
  if (fillDone) fillDone->node().SetActive(bar == Bar::Burning);
  show(bgTimerNormal, bar == Bar::Cooking);
  show(bgTimerDone, bar == Bar::Burning);
  // The icon goes off for every bar, so ShowStatusNoBurn has to turn it on after this call.
  show(iconNoBurn, false);
}

void TimerItem::Doing(float time, ShowFoodTimer* showFoodTimer, Action<> onFinish) {
  owner_ = showFoodTimer;
  // A tween left from an earlier use would go on filling beside the new one.
  tweenDoing_.Kill();
  ShowBar(Bar::Cooking);
  node().SetActive(true);
  fillNormal->SetFill(0);
  // Finishes before Doing returns, without a tween, sound or smoke. The clock is already switched
  // on, so the callback can put it away or turn it into the burning bar.
  if (time <= 0) return onFinish();
  showFoodTimer->PlaySoundCook();
  showFoodTimer->ShowSmoke();
  tweenDoing_ = Tween::Fill(fillNormal.Get(), 1, time)
                    .SetEase(Ease::Linear)
                    .UseRealTime()
                    .OnComplete({this, [this, onFinish] {
                                   // This may start the burning bar, which then takes over
                                   // tweenDoing_.
                                   onFinish();
                                   AudioManager::Instance().PlayAudio(AudioConstant::Cook_Done);
                                   if (owner_) owner_->StopSoundCook();
                                 }});
}

void TimerItem::RunBurn(Action<> atEnd) {
  fillDone->SetFill(0);
  // A bar that is restarted late may still be pulsing; the new one begins calm.
  CancelAnimWarning();
  tweenDoing_ = Tween::Fill(fillDone.Get(), 1, timeBurn_)
                    .SetEase(Ease::Linear)
                    .UseRealTime()
                    .OnStep({this,
                             [this] {
                               // With a burn time of 15 seconds the pulse starts after 11.25. The
                               // check for a live sequence keeps later steps from starting it over
                               // and over.
                               if (fillDone->fill > 0.75f && !sequenceWarning_.IsAlive()) PlayAnimWarning();
                             }})
                    .OnComplete(std::move(atEnd));
}

void TimerItem::DoingDoneStatus(Action<> onFinish) {
  node().SetActive(true);
  tweenDoing_.Kill();
  if (owner_) owner_->ShowSmoke();
  ShowBar(Bar::Burning);
  // Kept in a member and not only in the tween, because OnSecondChanceAfterTrash kills that tween
  // and needs the same ending for the next.
  actionFinishCookDone_ = {this, [this, onFinish] {
                             node().SetActive(false);
                             GamePlayManager* level = GamePlayManager::Instance();
                             // The position is handed over before HandleBurnItem is called, and
                             // that call waits until onFinish has changed the item's state.
                             if (owner_ && level) level->SetPosFocusTutNSC(owner_->node().WorldPosition());
                             onFinish();
                             if (level) level->HandleBurnItem();
                             if (owner_) GamePlay::TutorialController::OnBurnt(owner_->node());
                             CancelAnimWarning();
                           }};
  RunBurn({this, [this] {
             actionFinishCookDone_();
             if (!owner_) return;
             owner_->PlaySoundBurn();
             owner_->ShowSmokeBurn();
             owner_->HideSmoke();
           }});
}

void TimerItem::DoingDoneStatusTutBurn(Action<> onFinish, float fillStart, float timeToGoBurn) {
  node().SetActive(true);
  ShowBar(Bar::Burning);
  // The time is for the part that is left: from 0.5 with 4 seconds, the second half alone takes
  // all 4.
  fillDone->SetFill(fillStart);
  if (owner_) owner_->StopSoundCook();
  Tween::Fill(fillDone.Get(), 1, timeToGoBurn)
      .SetEase(Ease::Linear)
      .UseRealTime()
      .OnComplete({this, [this, onFinish] {
                     onFinish();
                     node().SetActive(false);
                     if (owner_) owner_->PlaySoundBurn();
                   }});
}

void TimerItem::ShowStatusNoBurn() {
  // Without an icon the clock stays as it was.
  if (!iconNoBurn) return;
  ShowBar(Bar::None);
  iconNoBurn->SetActive(true);
}

void TimerItem::PlayAnimWarning() {
  CancelAnimWarning();
  // For a start scale of 1 the sizes are 1.1, 0.9 and 1, and one round takes half a second.
  auto size = [&](float more) { return Vec3{startScale_.x * (1 + more), startScale_.y * (1 + more), 1}; };
  sequenceWarning_ = Sequence(this)
                         .Append(Tween::Scale(&node(), size(0.1f), 0.2f))
                         .Append(Tween::Scale(&node(), size(-0.1f), 0.2f))
                         .Append(Tween::Scale(&node(), startScale_, 0.1f))
                         .AsTween()
                         .UseRealTime()
                         .SetLoops(-1);
}
void TimerItem::CancelAnimWarning() {
  sequenceWarning_.Kill();
  // A killed sequence can stop at any size, so the scale is put back by hand.
  node().SetScale(startScale_);
}

void TimerItem::OnPauseGame() {
  tweenDoing_.Pause();
  sequenceWarning_.Pause();
}

// Boosters that were bought while the level stood still take hold of what is cooking now.
void TimerItem::OnUnPause() {
  sequenceWarning_.Play();
  // Only a cooking bar is brought to its end here. Its ending may put a burning bar into
  // tweenDoing_, so the next condition looks at the tween and bar_ afresh.
  if (GamePlayManager::boostData.instantCook && tweenDoing_.IsAlive() && bar_ == Bar::Cooking) {
    tweenDoing_.Play();
    tweenDoing_.Complete();
    if (owner_) owner_->PlayAnimFastCook();
  }
  if (GamePlayManager::boostData.noBurnt && tweenDoing_.IsAlive() && bar_ == Bar::Burning) {
    tweenDoing_.Kill();
    ShowStatusNoBurn();
    // Returns early, as the tween was killed and there is nothing left to resume.
    return CancelAnimWarning();
  }
  tweenDoing_.Play();
}

// Serves the reset, the end of the game and ShowFoodTimer::ForceKill alike. It calls no ending, so
// the item's state is not moved on.
void TimerItem::OnResetLevel() {
  tweenDoing_.Kill();
  if (owner_) owner_->StopSoundCook();
  CancelAnimWarning();
  node().SetActive(false);
}

void TimerItem::OnSecondChanceAfterTrash(GamePlay::BuyNSCTrashCase) {
  // Only a running burning bar gets its time again; cooking is not touched.
  if (!tweenDoing_.IsAlive() || bar_ != Bar::Burning) return;
  tweenDoing_.Kill();
  RunBurn(actionFinishCookDone_);
}
