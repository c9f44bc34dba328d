#pragma once

#include <vector>

#include "engine/object/Node.h"
#include "engine/time/Ease.h"

class Graphic;
class Image;
class CanvasGroup;
class Tween;

enum class TweenClock : uint8_t { Game, Real, Calm };  // the last is the game's in the background: see Calm.h

// A change over time, or a delayed call. This is its handle: copies name the same tween, and one that has
// ended or was killed ignores every call. Runs on game time with Ease::OutQuad unless told otherwise; a tween
// of a destroyed object ends by itself, without its callbacks.
class Tween {
 public:
  Tween() = default;

  static Tween Move(Node* node, Vec3 world, float seconds);
  // In arcs of the given height, in world units.
  static Tween Jump(Node* node, Vec3 world, float height, int jumps, float seconds);
  static Tween LocalMove(Node* node, Vec3 to, float seconds);
  static Tween LocalMoveX(Node* node, float to, float seconds);
  static Tween LocalMoveY(Node* node, float to, float seconds);
  static Tween AnchoredMove(Node* node, Vec2 to, float seconds);
  static Tween AnchoredMoveX(Node* node, float to, float seconds);
  static Tween AnchoredMoveY(Node* node, float to, float seconds);
  static Tween Scale(Node* node, Vec3 to, float seconds);
  static Tween Scale(Node* node, float to, float seconds) { return Scale(node, {to, to, 1}, seconds); }
  static Tween Rotate(Node* node, Vec3 degrees, float seconds);
  static Tween RotateBy(Node* node, Vec3 degrees, float seconds);
  static Tween Size(Node* node, Vec2 to, float seconds);
  static Tween Fade(Graphic* graphic, float alpha, float seconds);
  static Tween Fade(CanvasGroup* group, float alpha, float seconds);
  static Tween Fill(Image* image, float to, float seconds);
  // Calls a function with the value at each step; ends with its owner, if it has one.
  static Tween Value(const Object* owner, float from, float to, float seconds, Function<void(float)> apply);
  // The same for whole numbers of any size, cut off towards the start of each; ends exactly on the last.
  static Tween IntValue(const Object* owner, int64_t from, int64_t to, float seconds,
                        Function<void(int64_t)> apply);
  // The action comes at the end of each loop: with SetLoops it is a repeating timer.
  static Tween Delay(const Object* owner, float seconds, Action<> action = {});
  // Any number of floats that stand together in an object.
  static Tween Floats(const Object* owner, float* place, int count, const float* to, float seconds);

  Tween SetEase(Ease ease) const;
  Tween SetClock(TweenClock clock) const;
  Tween UseRealTime() const { return SetClock(TweenClock::Real); }
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int count, bool backAndForth = false) const;  // -1: for ever
  Tween SetSpeed(float factor) const;                          // may change while it runs
  Tween SetGroup(int id) const;
  Tween OnComplete(Action<> action) const;
  Tween OnStep(Action<> action) const;
  Tween OnLoop(Action<> action) const;  // at the end of each loop, the last one too

  void Kill() const;      // without its completion callback
  void Complete() const;  // jumps to the end, callback included
  void Pause() const;
  void Play() const;
  void Restart() const;  // from the values that it began with
  bool IsAlive() const;
  bool IsPlaying() const;
  float Elapsed() const;
  float Duration() const;
  bool operator==(const Tween&) const = default;

  static void PauseGroup(int id);
  static void PlayGroup(int id);
  static void KillGroup(int id);
  static void KillAllOf(const Object* target);
  static void Step(float gameSeconds, float realSeconds);
  static void Clear();
  static int Count();

 private:
  friend class Sequence;
  friend struct TweenPool;
  struct Data;
  explicit Tween(Data* data);
  Data* Get() const;

  Data* data_ = nullptr;
  uint32_t generation_ = 0;
};

// Tweens one after another or side by side. Converts to the Tween that runs them all, which takes clock,
// loops and callbacks for the whole; the parts keep their eases and a finite number of loops.
class Sequence {
 public:
  explicit Sequence(const Object* owner);
  Sequence& Append(Tween part);
  Sequence& Join(Tween part);  // starts with the part appended last
  Sequence& Insert(float at, Tween part);
  Sequence& Wait(float seconds);
  Sequence& Call(Action<> action);
  operator Tween() const { return whole_; }
  Tween AsTween() const { return whole_; }

 private:
  Tween whole_;
  float lastStart_ = 0;
};
