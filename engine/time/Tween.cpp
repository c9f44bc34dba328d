/*
 * Changes floats over time and runs callbacks, with one pooled record per tween that Step moves on
 * each frame. A factory takes a record and the setters fill it in through the handle; then Advance
 * waits out the delay, Begin reads the start values, Apply writes, EndLoop starts another loop and
 * Finish calls back and releases. Step passes over the parts of a Sequence, since the whole places
 * them at its own moment through StepParts and SeekPart. Callbacks may kill or restart tweens, so
 * a record's generation is compared after they run.
 */
#include "engine/time/Tween.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <utility>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/object/World.h"
#include "engine/time/Calm.h"

// What few tweens have, kept apart so that stepping a thousand plain ones stays in the cache.
struct TweenExtras {
  Action<> complete, step, loop;
  Function<void(float)> apply;
  struct Part {
    // Seconds from the start of the sequence, with the part's own delay already added in.
    float at;
    Tween tween;
    // Played through in the present direction, so later steps pass it by until RewindParts clears
    // it.
    bool done = false;
  };
  std::vector<Part> parts;
  std::optional<Vec2> worldTarget;
  bool isRelative = false;
};

struct Tween::Data {
  ObjectId owner;
  // Points into the owner, which is why a step checks the owner before it writes. Null for
  // functions and delays.
  float* place = nullptr;
  float elapsed = 0, duration = 0, speed = 1, delay = 0;
  // Four floats are the most that one tween can change. Without a place, the first pair is the
  // range given to the apply function.
  float from[4] = {}, to[4] = {};
  int8_t count = 0;
  Ease ease = Ease::OutQuad;
  TweenClock clock = TweenClock::Game;
  bool alive = false, paused = false, begun = false, isPart = false, backAndForth = false, backward = false;
  bool ending = false;      // over, while its completion callback runs; only Restart brings it back
  uint32_t bornInStep = 0;  // its time begins with the step after
  // A count of -1 never runs down. Group 0 also holds the tweens that were never given a group.
  int loops = 1, loopsLeft = 1, group = 0;
  uint32_t generation = 0;
  std::shared_ptr<TweenExtras> extras;  // shared with the step that is using them

  TweenExtras& Extras() {
    if (!extras) extras = std::make_shared<TweenExtras>();
    return *extras;
  }
};

// Blocks that never move, so that a callback may start tweens while others are being stepped.
struct TweenPool {
  static constexpr int kBlock = 256;
  std::vector<std::unique_ptr<Tween::Data[]>> blocks;
  std::vector<Tween::Data*> free;
  int used = 0, alive = 0;
  uint32_t step = 1;

  // Index 300 is place 44 of block 1.
  Tween::Data& At(int index) { return blocks[index / kBlock][index % kBlock]; }

  Tween::Data* Take() {
    Tween::Data* data;
    if (!free.empty()) {
      data = free.back();
      free.pop_back();
    } else {
      if (used == static_cast<int>(blocks.size()) * kBlock)
        blocks.push_back(std::make_unique<Tween::Data[]>(kBlock));
      data = &At(used++);
    }
    // The generation must outlive the reset: back at 0, it could let an old handle match the new
    // tween.
    uint32_t generation = data->generation;
    *data = Tween::Data();
    data->generation = generation;
    data->alive = true;
    data->bornInStep = step;
    ++alive;
    return data;
  }

  void Release(Tween::Data& data) {
    if (!data.alive) return;
    data.alive = false;
    ++data.generation;
    --alive;
    // Moved out because the slot is free for reuse from here on. The callbacks and what they hold
    // are dropped last, when the pool is in order again.
    std::shared_ptr<TweenExtras> extras = std::move(data.extras);
    free.push_back(&data);
    if (extras)
      for (auto& part : extras->parts) part.tween.Kill();
  }

  static void Begin(Tween::Data& data);
  static void Apply(Tween::Data& data, float t);
  static float WholeLength(const Tween::Data& part);
  static void SeekPart(Tween::Data& part, float time);
  void StepParts(Tween::Data& data);
  static void RewindParts(Tween::Data& data, bool toStart);
  void Advance(Tween::Data& data, float seconds);
  static bool EndLoop(Tween::Data& data);
  void Finish(Tween::Data& data);
};

static TweenPool& Pool() {
  // Never destroyed, so objects that go at exit can still reach it.
  static auto* pool = new TweenPool();
  return *pool;
}

// A tween without an owner has no slot and so never counts as gone.
static bool IsOwnerGone(const ObjectId& owner) { return owner.slot && !owner.IsAlive(); }

// A tween starts from the value that its target has when its delay is over.
void TweenPool::Begin(Tween::Data& data) {
  data.begun = true;
  if (data.extras && data.extras->worldTarget) {
    auto* node = static_cast<Node*>(data.owner.Get());
    Vec2 target = *data.extras->worldTarget;
    // The way still to go is measured in the parent's space and added to the anchored position.
    // With the parent at 100, unscaled, and a target of 150, local is 50; from a local 20 the
    // shift is 30, so an anchored -5 ends at 25.
    Vec2 local = node->parent() ? node->parent()->WorldMatrix().Inverse() * target : target;
    Vec2 shift = local - Vec2(node->LocalPosition());
    data.to[0] = node->AnchoredPosition().x + shift.x;
    data.to[1] = node->AnchoredPosition().y + shift.y;
  }
  for (int i = 0; i < data.count; ++i) {
    data.from[i] = data.place[i];
    // Added once, as begun stays set: turning by 90 from 30 ends at 120, and after a Restart it
    // runs from 30 to 120 again.
    if (data.extras && data.extras->isRelative) data.to[i] += data.from[i];
  }
}

void TweenPool::Apply(Tween::Data& data, float t) {
  // The default ease is worked out in place, without a call: halfway in time gives 0.5 * 1.5 =
  // 0.75 of the way.
  float k = data.ease == Ease::OutQuad ? t * (2 - t) : Eased(data.ease, t);
  if (data.count > 0) {
    for (int i = 0; i < data.count; ++i) data.place[i] = data.from[i] + (data.to[i] - data.from[i]) * k;
    World::changed = true;
  }
  if (!data.extras || !data.extras->apply) return;
  std::shared_ptr<TweenExtras> extras = data.extras;  // the function may kill this tween
  extras->apply(data.from[0] + (data.to[0] - data.from[0]) * k);
}

float TweenPool::WholeLength(const Tween::Data& part) {
  // An endless part counts as one loop, since a sequence needs a finite length. The part's speed
  // does not enter into it.
  return part.duration * static_cast<float>(std::max(1, part.loops));
}

// Puts a part of a sequence at a moment of its own time, its loops included.
void TweenPool::SeekPart(Tween::Data& part, float time) {
  // The lap stops at the last one, so the very end is the end of that lap and not the start of
  // another. With 3 loops of 1 second, a time of 2.5 is lap 2 at 0.5, and 3 is lap 2 at 1.
  int last = std::max(1, part.loops) - 1,
      lap = part.duration > 0 ? std::min(static_cast<int>(time / part.duration), last) : last;
  part.elapsed = std::min(time - static_cast<float>(lap) * part.duration, part.duration);
  // Odd laps run back: with loops of 1 second, a time of 1.25 is lap 1 at 0.25, shown as 0.75.
  part.backward = part.backAndForth && lap % 2 == 1;
  // Begun when first reached, so a part starts from where the parts before it have left the value.
  if (!part.begun) Begin(part);
  if (part.extras && !part.extras->parts.empty()) {
    // For a sequence inside a sequence, a changed count means another lap, whose parts must be
    // ready to run again. Going back and forth keeps their values, as the next lap plays them in
    // reverse.
    if (part.loopsLeft != last - lap) RewindParts(part, !part.backAndForth);
    part.loopsLeft = last - lap;
    Pool().StepParts(part);
  } else {
    float t = part.duration > 0 ? part.elapsed / part.duration : 1;
    Apply(part, part.backward ? 1 - t : t);
  }
}

void TweenPool::StepParts(Tween::Data& data) {
  uint32_t generation = data.generation;
  // Running back, a sequence of 3 seconds with 1.2 elapsed stands at 1.8.
  float now = data.backward ? std::max(0.f, data.duration - data.elapsed) : data.elapsed;
  size_t count = data.extras->parts.size();
  for (size_t i = 0; i < count; ++i) {
    // Reversed on the way back, so where two parts change the same value the earlier one writes
    // last.
    size_t index = data.backward ? count - 1 - i : i;
    auto& part = data.extras->parts[index];
    Tween::Data* inner = part.tween.Get();
    if (part.done || !inner) continue;
    if (IsOwnerGone(inner->owner)) {
      Release(*inner);
      continue;
    }
    float length = WholeLength(*inner);
    if (data.backward) {
      // On the way back a part is reached once the moment falls to its end, and is done at its
      // start. At 1.8, a part from 1 to 2 is put at 0.8, while one from 0 to 1 still waits.
      if (now > part.at + length) continue;
      part.done = now <= part.at;
      SeekPart(*inner, std::max(0.f, now - part.at));
    } else {
      if (now < part.at) continue;
      // Copied before seeking, because a function called there may kill the sequence or add a
      // part, and the reference would then point at freed memory.
      Tween tween = part.tween;
      part.done = now >= part.at + length;
      bool ends = part.done;
      // Held to the part's length, so a long frame that jumps past the end still leaves the final
      // value.
      SeekPart(*inner, std::min(now - part.at, length));
      // Parts get their callbacks here, once, after their last loop and only on the way forward.
      // Both are copied first, as either may kill the part.
      if (ends && tween.Get() && inner->extras) {
        Action<> loop = inner->extras->loop, complete = inner->extras->complete;
        loop();
        complete();
      }
    }
    if (data.generation != generation) return;
  }
}

// Makes the parts ready for another loop. Going back to the start undoes them from the last to the first.
void TweenPool::RewindParts(Tween::Data& data, bool toStart) {
  if (!data.extras) return;
  auto& parts = data.extras->parts;
  for (size_t i = parts.size(); i-- > 0;) {
    parts[i].done = false;
    Tween::Data* inner = parts[i].tween.Get();
    // An unbegun part has not read its start values yet, so going back would write zeros into its
    // place.
    if (!inner || !inner->begun || IsOwnerGone(inner->owner)) continue;
    RewindParts(*inner, toStart);
    // Moves from 0 to 10 and then 10 to 20 write 10 first and 0 last. Function parts are not
    // called when rewound.
    if (toStart && inner->count > 0) Apply(*inner, 0);
  }
}

// True when the tween has run its last loop.
bool TweenPool::EndLoop(Tween::Data& data) {
  bool last = data.loopsLeft > 0 && --data.loopsLeft == 0;
  if (!last) {
    // The surplus goes into the next loop: 1.05 seconds of a 1 second loop leaves 0.05.
    data.elapsed = data.duration > 0 ? std::fmod(data.elapsed, data.duration) : 0;
    if (data.backAndForth) data.backward = !data.backward;
    RewindParts(data, !data.backAndForth);
  }
  // Called after the next loop is set up, so a Restart or Kill from inside has the last word.
  if (data.extras && data.extras->loop) {
    uint32_t generation = data.generation;
    Action<> loop = data.extras->loop;
    loop();
    if (data.generation != generation) return false;
  }
  return last && data.loopsLeft == 0;  // unless the callback has restarted it
}

void TweenPool::Advance(Tween::Data& data, float seconds) {
  seconds *= data.speed;
  if (data.delay > 0) {
    data.delay -= seconds;
    if (data.delay > 0) return;
    // What is left of the frame after the delay counts: a delay of 0.1 and a frame of 0.25 give
    // 0.15 to the tween.
    seconds = -data.delay;
    data.delay = 0;
  }
  if (!data.begun) Begin(data);
  data.elapsed += seconds;
  bool ends = data.elapsed >= data.duration;
  // A duration of 0 has already ended here, so nothing is divided by 0.
  float t = ends ? 1 : data.elapsed / data.duration;
  if (data.backward) t = 1 - t;
  // Without extras there are no callbacks, so nothing can kill or restart the tween halfway and no
  // generation check is needed.
  if (!data.extras) {
    Apply(data, t);
    if (ends && EndLoop(data)) Release(data);
    return;
  }
  uint32_t generation = data.generation;
  auto isSame = [&] { return data.generation == generation; };
  if (!data.extras->parts.empty()) StepParts(data);
  if (isSame()) Apply(data, t);
  if (isSame() && data.extras->step) {
    Action<> step = data.extras->step;
    step();
  }
  // A callback may have killed it, or sent it back to its start.
  if (!isSame() || !ends || data.elapsed < data.duration) return;
  if (EndLoop(data) && isSame()) Finish(data);
}

void TweenPool::Finish(Tween::Data& data) {
  if (!data.extras->complete) return Release(data);
  uint32_t generation = data.generation;
  Action<> complete = data.extras->complete;
  // Makes Get return null, so calls through handles, Kill among them, are ignored during the
  // callback. Restart clears it, and the tween then lives on.
  data.ending = true;
  complete();
  if (data.generation == generation && data.ending) Release(data);
}

void Tween::Step(float gameSeconds, float realSeconds) {
  static float sinceCalm = 0;
  // Summed up even with no tween alive or on frames that are not calm, so that a calm frame hands
  // over all the game time since the one before.
  sinceCalm += gameSeconds;
  float calmSeconds = IsCalmFrame() ? std::exchange(sinceCalm, 0.f) : 0;
  TweenPool& pool = Pool();
  if (pool.alive == 0) return;
  uint32_t step = ++pool.step;
  int count = pool.used;
  for (int i = 0; i < count; ++i) {
    Data& data = pool.At(i);
    // A tween started by a callback may reuse a slot further on in this loop; the step number
    // keeps it from moving in the frame it was born in.
    if (!data.alive || data.paused || data.isPart || data.bornInStep == step) continue;
    // Still ending here means that its completion callback never returned normally, such as when
    // it threw out of Complete.
    if (data.ending || IsOwnerGone(data.owner)) {
      pool.Release(data);
      continue;
    }
    if (data.clock == TweenClock::Calm && !IsCalmFrame()) continue;
    float seconds = data.clock == TweenClock::Game   ? gameSeconds
                    : data.clock == TweenClock::Real ? realSeconds
                                                     : calmSeconds;
    if (!data.extras) {
      pool.Advance(data, seconds);
    } else {
      // The guarded call may leave by an exception, with the slot perhaps already released and
      // taken by another tween. The generation tells whether it is still the one to release.
      uint32_t generation = data.generation;
      bool finished = false;
      Guarded("tween", [&] {
        pool.Advance(data, seconds);
        finished = true;
      });
      if (!finished && data.generation == generation) pool.Release(data);  // else it would throw each frame
    }
  }
  ++pool.step;
}

Tween::Tween(Data* data) : data_(data), generation_(data->generation) {}
Tween::Data* Tween::Get() const {
  // A handle is good while its generation matches; the slot itself stays in memory, so even an old
  // one can be looked up.
  return data_ && data_->generation == generation_ && data_->alive && !data_->ending ? data_ : nullptr;
}

// The floats must lie side by side inside the owner, at most 4 of them. The targets are copied, so
// they may be locals of the caller.
Tween Tween::Floats(const Object* owner, float* place, int count, const float* to, float seconds) {
  Data* data = Pool().Take();
  data->owner = IdOf(owner);
  data->place = place;
  data->count = static_cast<int8_t>(count);
  std::copy(to, to + count, data->to);
  data->duration = seconds;
  return Tween(data);
}

Tween Tween::Move(Node* node, Vec3 world, float seconds) {
  // Placeholders: Begin works out the real target once the delay is over, so a parent that moves
  // before then is allowed for. The z of the target is dropped.
  float none[2] = {};
  Tween tween = Floats(node, &Present(node).anchored_.x, 2, none, seconds);
  tween.data_->Extras().worldTarget = world;
  return tween;
}
Tween Tween::Jump(Node* node, Vec3 world, float height, int jumps, float seconds) {
  auto jump = [node, world, height, jumps, start = Vec3(), begun = false](float t) mutable {
    // Read at the first call, after any delay, and kept for later loops and restarts.
    if (!std::exchange(begun, true)) start = node->WorldPosition();
    // Each jump runs arc from 0 to 1, and 4 * arc * (1 - arc) peaks at 1 in its middle. With 2
    // jumps, a quarter of the time is arc 0.5, the full height.
    float arc = t >= 1 ? 0 : std::fmod(t * static_cast<float>(std::max(1, jumps)), 1.f);
    Vec2 place = Vec2(start) + (Vec2(world) - Vec2(start)) * t;
    node->SetWorldPosition({place.x, place.y + height * 4 * arc * (1 - arc), start.z});
  };
  return Value(&Present(node), 0, 1, seconds, jump).SetEase(Ease::Linear);
}
Tween Tween::LocalMove(Node* node, Vec3 to, float seconds) {
  // Local position is anchor point plus anchored position, so a local 50 with the anchor at 20
  // becomes an anchored 30. The anchor is read now, not when the tween begins.
  Vec2 anchor = Present(node).AnchorPoint();
  return AnchoredMove(node, Vec2(to) - anchor, seconds);
}
Tween Tween::LocalMoveX(Node* node, float to, float seconds) {
  return AnchoredMoveX(node, to - Present(node).AnchorPoint().x, seconds);
}
Tween Tween::LocalMoveY(Node* node, float to, float seconds) {
  return AnchoredMoveY(node, to - Present(node).AnchorPoint().y, seconds);
}
Tween Tween::AnchoredMove(Node* node, Vec2 to, float seconds) {
  return Floats(node, &Present(node).anchored_.x, 2, &to.x, seconds);
}
Tween Tween::AnchoredMoveX(Node* node, float to, float seconds) {
  return Floats(node, &Present(node).anchored_.x, 1, &to, seconds);
}
Tween Tween::AnchoredMoveY(Node* node, float to, float seconds) {
  return Floats(node, &Present(node).anchored_.y, 1, &to, seconds);
}
Tween Tween::Scale(Node* node, Vec3 to, float seconds) {
  return Floats(node, &Present(node).scale_.x, 3, &to.x, seconds);
}
Tween Tween::Rotate(Node* node, Vec3 to, float seconds) {
  return Floats(node, &Present(node).rotation_.x, 3, &to.x, seconds);
}
Tween Tween::RotateBy(Node* node, Vec3 by, float seconds) {
  Tween tween = Rotate(node, by, seconds);
  tween.data_->Extras().isRelative = true;
  return tween;
}
Tween Tween::Size(Node* node, Vec2 to, float seconds) {
  return Floats(node, &Present(node).sizeDelta_.x, 2, &to.x, seconds);
}
Tween Tween::Fade(Graphic* graphic, float alpha, float seconds) {
  return Floats(graphic, &Present(graphic).color.a, 1, &alpha, seconds);
}
Tween Tween::Fade(CanvasGroup* group, float alpha, float seconds) {
  return Floats(group, &Present(group).alpha, 1, &alpha, seconds);
}
Tween Tween::Fill(Image* image, float to, float seconds) {
  return Floats(image, &Present(image).fill, 1, &to, seconds);
}

Tween Tween::Value(const Object* owner, float from, float to, float seconds, Function<void(float)> apply) {
  Tween tween = Floats(owner, nullptr, 0, nullptr, seconds);
  tween.data_->from[0] = from;
  tween.data_->to[0] = to;
  tween.data_->Extras().apply = std::move(apply);
  return tween;
}
Tween Tween::IntValue(const Object* owner, int64_t from, int64_t to, float seconds,
                      Function<void(int64_t)> apply) {
  // The tween itself runs from 0 to 1 and the number is worked out in double, because a float is
  // exact for whole numbers only up to 16777216. From 0 to 10, a progress of 0.55 gives 5.
  return Value(owner, 0, 1, seconds, [from, to, apply = std::move(apply)](float t) {
    apply(t >= 1 ? to
                 : static_cast<int64_t>(static_cast<double>(from) +
                                        static_cast<double>(to - from) * static_cast<double>(t)));
  });
}
Tween Tween::Delay(const Object* owner, float seconds, Action<> action) {
  Tween tween = Floats(owner, nullptr, 0, nullptr, seconds);
  // Kept as the loop callback so that it comes with each repeat. OnLoop would therefore replace
  // it, while OnComplete stays free.
  if (action) tween.data_->Extras().loop = std::move(action);
  return tween;
}

Tween Tween::SetEase(Ease ease) const {
  if (Data* data = Get()) data->ease = ease;
  return *this;
}
Tween Tween::SetClock(TweenClock clock) const {
  if (Data* data = Get()) data->clock = clock;
  return *this;
}
Tween Tween::SetDelay(float seconds) const {
  if (Data* data = Get()) data->delay = seconds;
  return *this;
}
Tween Tween::SetLoops(int count, bool backAndForth) const {
  if (Data* data = Get()) {
    // Starts the count afresh, even on a tween that is already running.
    data->loops = data->loopsLeft = count;
    data->backAndForth = backAndForth;
  }
  return *this;
}
Tween Tween::SetSpeed(float factor) const {
  if (Data* data = Get()) data->speed = factor;
  return *this;
}
Tween Tween::SetGroup(int id) const {
  if (Data* data = Get()) data->group = id;
  return *this;
}
Tween Tween::OnComplete(Action<> action) const {
  if (Data* data = Get()) data->Extras().complete = std::move(action);
  return *this;
}
Tween Tween::OnStep(Action<> action) const {
  if (Data* data = Get()) data->Extras().step = std::move(action);
  return *this;
}
Tween Tween::OnLoop(Action<> action) const {
  if (Data* data = Get()) data->Extras().loop = std::move(action);
  return *this;
}

void Tween::Kill() const {
  if (Data* data = Get()) Pool().Release(*data);
}
void Tween::Complete() const {
  Data* data = Get();
  if (!data) return;
  if (IsOwnerGone(data->owner)) return Kill();
  data->delay = 0;
  data->speed = 1;
  // Cuts off the loops still to come, endless ones too; a lap that is running back ends at its
  // start value.
  data->loopsLeft = 1;
  // The extra millisecond makes up for rounding in the subtraction, which could otherwise stop
  // just short of the end.
  Pool().Advance(*data, data->duration - data->elapsed + 1e-3f);
}
void Tween::Pause() const {
  if (Data* data = Get()) data->paused = true;
}
void Tween::Play() const {
  if (Data* data = Get()) data->paused = false;
}
void Tween::Restart() const {
  // Works from its own completion callback too.
  if (!data_ || data_->generation != generation_ || !data_->alive || IsOwnerGone(data_->owner)) return;
  data_->ending = false;
  // The start values and begun are kept and a delay that is over is not repeated. The tween's own
  // value goes back with its next step, those of its parts at once.
  data_->elapsed = 0;
  data_->loopsLeft = data_->loops;
  data_->backward = data_->paused = false;
  TweenPool::RewindParts(*data_, true);
}
bool Tween::IsAlive() const { return Get() && !IsOwnerGone(data_->owner); }
bool Tween::IsPlaying() const { return IsAlive() && !data_->paused; }
float Tween::Elapsed() const { return Get() ? data_->elapsed : 0; }
float Tween::Duration() const { return Get() ? data_->duration : 0; }

namespace {
template <class Match, class Do>
void ForEachTween(const Match& match, const Do& act) {
  TweenPool& pool = Pool();
  // Goes by index, as slots never move and releasing one does not disturb the walk. Parts of
  // sequences are visited too.
  for (int i = 0; i < pool.used; ++i)
    if (pool.At(i).alive && match(pool.At(i))) act(pool.At(i));
}
}  // namespace

void Tween::PauseGroup(int id) {
  ForEachTween([&](Data& data) { return data.group == id; }, [](Data& data) { data.paused = true; });
}
void Tween::PlayGroup(int id) {
  ForEachTween([&](Data& data) { return data.group == id; }, [](Data& data) { data.paused = false; });
}
void Tween::KillGroup(int id) {
  ForEachTween([&](Data& data) { return data.group == id; }, [](Data& data) { Pool().Release(data); });
}
void Tween::KillAllOf(const Object* target) {
  ObjectId id = IdOf(target);
  ForEachTween([&](Data& data) { return data.owner == id; }, [](Data& data) { Pool().Release(data); });
}
void Tween::Clear() {
  ForEachTween([](Data&) { return true; }, [](Data& data) { Pool().Release(data); });
}
// Counts a sequence and each of its parts separately.
int Tween::Count() { return Pool().alive; }

// The whole begins with a length of 0 and grows with its parts; left empty, it ends at its first
// step.
Sequence::Sequence(const Object* owner) : whole_(Tween::Delay(owner, 0)) { whole_.data_->Extras(); }

Sequence& Sequence::Insert(float at, Tween part) {
  Tween::Data* data = part.Get();
  Tween::Data* whole = whole_.Get();
  if (!data || !whole) return *this;
  // From here on the whole moves it, not Step.
  data->isPart = true;
  // A delay becomes part of the starting moment: at 2 with a delay of 0.5 starts at 2.5, and so
  // does a part joined to it. Delay and loops must be set before this, as the length is measured
  // once.
  at += std::exchange(data->delay, 0.f);
  whole->Extras().parts.push_back({at, part});
  whole->duration = std::max(whole->duration, at + TweenPool::WholeLength(*data));
  lastStart_ = at;
  return *this;
}
Sequence& Sequence::Append(Tween part) { return Insert(whole_.Duration(), part); }
Sequence& Sequence::Join(Tween part) { return Insert(lastStart_, part); }
Sequence& Sequence::Wait(float seconds) {
  // Moves the end and the joining point together: after 2 seconds of parts, a wait of 1 makes both
  // Append and Join start at 3.
  if (Tween::Data* whole = whole_.Get()) lastStart_ = whole->duration += seconds;
  return *this;
}
// A part of no length, so it runs in the step that reaches it and does not make the sequence
// longer. It has no owner and lasts as long as the whole.
Sequence& Sequence::Call(Action<> action) { return Append(Tween::Delay(nullptr, 0, std::move(action))); }
