/*
 * Moves and animates a character of the level and halts it while the game is paused. It listens
 * for pause and resume only while enabled, and takes its speed from the current difficulty each
 * time it is enabled. The skeleton may be missing; the character then still walks, but shows no
 * animation.
 */
#include "game/gameplay/customers/CharacterBase.h"

#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"

using GamePlay::GamePlayManager;

void CharacterBase::OnCreate() {
  if (!currSkeleton)
    if (auto all = node().GetInChildren<Puppet>(); !all.empty()) currSkeleton = all.front();
  if (currSkeleton) currSkeleton->offbeat = true;
}

void CharacterBase::OnEnable() {
  GamePlayManager::onGamePause.Add({this, &CharacterBase::OnPauseGame});
  GamePlayManager::onUnPause.Add({this, &CharacterBase::OnUnPause});
  speedCharacter = GamePlayDataManager::hardLevelCurrent.speed_cus;
}

void CharacterBase::OnDisable() {
  GamePlayManager::onGamePause.Remove({this, &CharacterBase::OnPauseGame});
  GamePlayManager::onUnPause.Remove({this, &CharacterBase::OnUnPause});
}

void CharacterBase::OnPauseGame() {
  tMoveCus.Pause();
  if (currSkeleton) currSkeleton->timeScale = 0;
}

void CharacterBase::OnUnPause() {
  tMoveCus.Play();
  if (currSkeleton) currSkeleton->timeScale = 1;
}

void CharacterBase::MoveCharacter(Vec3 target, Action<> onArrival) {
  Vec3 from = node().LocalPosition();
  // Only the flat distance counts, so 3 units at speed 2 take 1.5 seconds. The lower limit keeps a
  // speed of 0 from dividing by zero.
  float seconds = (Vec2(target) - Vec2(from)).Length() / std::max(0.1f, speedCharacter);
  if (currSkeleton) currSkeleton->flip = from.x > target.x;
  // Two tweens on one node would pull it to different targets.
  tMoveCus.Kill();
  tMoveCus = Tween::LocalMove(&node(), target, seconds)
                 .SetEase(Ease::Linear)
                 .UseRealTime()
                 .OnComplete({this, [this, onArrival] {
                                onArrival();
                                if (currSkeleton) currSkeleton->flip = false;
                              }});
  // A move begun during a pause would otherwise run at once, since the pause notice has already
  // gone out.
  if (GamePlayManager::Instance() && GamePlayManager::Instance()->isPaused) OnPauseGame();
}

void CharacterBase::SetAnimation(const std::string& name, bool loop) {
  // Asking again for the running animation leaves it alone, so a loop doesn't jump back to its
  // start.
  if (currSkeleton && currSkeleton->CurrentAnimation() != name) currSkeleton->Play(name, loop);
}
void CharacterBase::SetAnimationIgnoreAnimCurrent(const std::string& name, bool loop) {
  if (currSkeleton) currSkeleton->Play(name, loop);
}
void CharacterBase::SetLayer(int order) {
  if (currSkeleton) currSkeleton->order = order;
}
