#pragma once

#include "engine/time/Tween.h"

// Small movements that a kitchen's file may give to its things. Like the other effects of a level they go on
// while it is paused.

// Bobs up and down above what it points at, by a tenth of a unit of the world.
class ArrowAnim : public Component {
 public:
  void OnCreate() override { restPlace_ = node().LocalPosition(); }
  void OnEnable() override { PlayAnim(); }
  void OnDisable() override { sequence_.Kill(); }
  void PlayAnim();

 private:
  Vec3 restPlace_;
  Tween sequence_;
};

// Goes from side to side, around wherever it stands when it is switched on.
class ChangePositionXByTime : public Component {
 public:
  float timeChange = 0.15f, changeX = 50;

  void OnEnable() override { PlayAnim(); }
  void OnDisable() override { sequence_.Kill(); }
  void PlayAnim();

  FIELDS(ChangePositionXByTime, timeChange, changeX)

 private:
  Tween sequence_;
};

// Tips over once, and rights itself.
class RotateIcon : public Component {
 public:
  float time1 = 0.3f, time2 = 0.2f, time3 = 0.1f;

  void OnEnable() override { StartAnim(); }
  void StartAnim();

  FIELDS(RotateIcon, time1, time2, time3)

 private:
  Tween sequence_;
};

// Two lines of notes that show for a moment, for a booster that makes music.
class BoostMusicController : public Component {
 public:
  Ref<Node> line1, line2;

  void ShowAnim();  // nothing while they show
  void HideAnim();

  FIELDS(BoostMusicController, line1, line2)

 private:
  void ShowLines(bool isShown);
  Tween end_;
};
