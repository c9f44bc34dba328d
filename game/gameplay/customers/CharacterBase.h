#pragma once

#include "engine/effects/Puppet.h"
#include "engine/time/Tween.h"

enum class CharacterStatus {
  CheckIn,
  MissOrder,
  CheckOut,
  Working,
  OrderDone,
  InRoom,
  Free,
  DoneServeAll,
  None,
  Order,
  Waitting,
  Drive,
  StorageBag
};

// The animations that every customer knows.
struct CustomerAnim {
  static constexpr const char *Idle = "idle", *Walk = "walk", *WalkAngry = "walk angry",
                              *WalkHappy = "walk happy", *Sad = "sad", *Angry = "angry", *Happy = "happy";
};

// Somebody who walks about in a level, and stands still while it is paused.
class CharacterBase : public Component {
 public:
  OptionalRef<Puppet> currSkeleton;
  Vec3 startPos;  // where it rests
  float speedCharacter = 3;
  CharacterStatus status = CharacterStatus::None;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  virtual void OnPauseGame();
  virtual void OnUnPause();
  void SetToDefaultPos() { node().SetLocalPosition(startPos); }
  void MoveCharacter(Vec3 target, Action<> onArrival);
  void SetAnimation(const std::string& name, bool loop);                   // goes on if it already plays
  void SetAnimationIgnoreAnimCurrent(const std::string& name, bool loop);  // always starts anew
  float GetTimeAnim(const std::string& name) const { return currSkeleton ? currSkeleton->Duration(name) : 0; }
  void SetLayer(int order);
  void Kill() { tMoveCus.Kill(); }

  FIELDS(CharacterBase, currSkeleton, startPos)

 protected:
  Tween tMoveCus;
};
