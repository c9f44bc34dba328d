/*
 * Builds the tweens behind some small looping or one-off movements and the timed showing of two
 * note lines. Each component keeps its running tween and kills it before starting another, so two
 * never pull at the same node.
 */
#include "game/level_screens/hud/LevelAnims.h"

COMPONENT(ArrowAnim);
COMPONENT(ChangePositionXByTime);
COMPONENT(RotateIcon);
COMPONENT(BoostMusicController);

// Returns to the place stored at creation first, so a bob that was cut short does not shift the
// arrow. One loop takes 4 times 0.23, or 0.92 seconds.
void ArrowAnim::PlayAnim() {
  sequence_.Kill();
  node().SetLocalPosition(restPlace_);
  Sequence bob(this);
  for (float above : {0.1f, 0.f, -0.1f, 0.f})
    bob.Append(Tween::LocalMoveY(&node(), restPlace_.y + above, 0.23f).SetEase(Ease::Linear));
  sequence_ = bob.AsTween().SetLoops(-1).UseRealTime();
}

void ChangePositionXByTime::PlayAnim() {
  sequence_.Kill();
  // Read anew on each call: from x 100 with changeX 50 it swings between 150 and 50.
  float middle = node().LocalPosition().x;
  Sequence swing(this);
  for (float aside : {changeX, -changeX, changeX, -changeX})
    swing.Append(Tween::LocalMoveX(&node(), middle + aside, timeChange).SetEase(Ease::Linear));
  sequence_ = swing.AsTween().SetLoops(-1).UseRealTime();
}

void RotateIcon::StartAnim() {
  sequence_.Kill();
  sequence_ = Sequence(this)
                  .Append(Tween::Rotate(&node(), {0, 0, 20}, time1))
                  .Append(Tween::Rotate(&node(), {0, 0, -3}, time2))
                  .Append(Tween::Rotate(&node(), {0, 0, 0}, time3))
                  .AsTween()
                  .UseRealTime();
}

void BoostMusicController::ShowAnim() {
  // A second call while the lines show does not prolong the 2.6 seconds.
  if (end_.IsAlive()) return;
  ShowLines(true);
  end_ = Tween::Delay(this, 2.6f, {this, &BoostMusicController::HideAnim}).UseRealTime();
}

void BoostMusicController::HideAnim() {
  end_.Kill();
  ShowLines(false);
}

void BoostMusicController::ShowLines(bool isShown) {
  line1->SetActive(isShown);
  line2->SetActive(isShown);
}
