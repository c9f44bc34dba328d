#include "engine/time/Tween.h"

#include <algorithm>
#include <memory>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/object/World.h"

// What few tweens have, kept apart so that stepping a thousand plain ones stays in the cache.
struct TweenExtras {
  Action<> complete, step, loop;
  std::function<void(float)> apply;
  struct Part {
    float at;
    Tween tween;
    bool done = false;
  };
  std::vector<Part> parts;
  Vec3 worldTarget;
  bool isWorldMove = false;
  bool isRelative = false;
};

struct Tween::Data {
  ObjectId owner;
  float* place = nullptr;
  float elapsed = 0, duration = 0, speed = 1, delay = 0;
  float from[4] = {}, to[4] = {};
  int8_t count = 0;
  Ease ease = Ease::OutQuad;
  TweenClock clock = TweenClock::Game;
  bool alive = false, paused = false, begun = false, isPart = false, backAndForth = false, backward = false;
  uint32_t bornInStep = 0;  // its time begins with the step after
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

  Tween::Data& At(int index) { return blocks[index / kBlock][index % kBlock]; }

  Tween::Data* Take() {
    Tween::Data* data;
    if (!free.empty()) {
      data = free.back();
      free.pop_back();
    } else {
      if (used == static_cast<int>(blocks.size()) * kBlock) blocks.push_back(std::make_unique<Tween::Data[]>(kBlock));
      data = &At(used++);
    }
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
    std::shared_ptr<TweenExtras> extras = std::move(data.extras);
    free.push_back(&data);
    if (extras)
      for (auto& part : extras->parts) part.tween.Kill();
  }

  static void Begin(Tween::Data& data);
  static void Apply(Tween::Data& data, float t);
  static void StepParts(Tween::Data& data);
  static void RewindParts(Tween::Data& data);
  void Advance(Tween::Data& data, float seconds);
  bool EndLoop(Tween::Data& data);
};

namespace {
TweenPool& Pool() {
  static auto* pool = new TweenPool();
  return *pool;
}
}  // namespace

// A tween starts from the value that its target has when its delay is over.
void TweenPool::Begin(Tween::Data& data) {
  data.begun = true;
  if (data.extras && data.extras->isWorldMove) {
    auto* node = static_cast<Node*>(data.owner.Get());
    Vec3 target = data.extras->worldTarget;
    Vec2 local = node->parent() ? node->parent()->WorldMatrix().Inverse() * target : Vec2(target);
    Vec2 shift = local - Vec2(node->LocalPosition());
    data.to[0] = node->AnchoredPosition().x + shift.x;
    data.to[1] = node->AnchoredPosition().y + shift.y;
  }
  for (int i = 0; i < data.count; ++i) {
    data.from[i] = data.place[i];
    if (data.extras && data.extras->isRelative) data.to[i] += data.from[i];
  }
}

void TweenPool::Apply(Tween::Data& data, float t) {
  float k = data.ease == Ease::OutQuad ? t * (2 - t) : Eased(data.ease, t);
  for (int i = 0; i < data.count; ++i) data.place[i] = data.from[i] + (data.to[i] - data.from[i]) * k;
  if (!data.extras || !data.extras->apply) return;
  std::shared_ptr<TweenExtras> extras = data.extras;  // the function may kill this tween
  extras->apply(data.from[0] + (data.to[0] - data.from[0]) * k);
}

void TweenPool::StepParts(Tween::Data& data) {
  uint32_t generation = data.generation;
  float now = data.elapsed;
  for (size_t i = 0; data.extras && i < data.extras->parts.size(); ++i) {
    auto& part = data.extras->parts[i];
    if (part.done || now < part.at) continue;
    Tween tween = part.tween;
    Tween::Data* inner = tween.Get();
    if (!inner) {
      part.done = true;
      continue;
    }
    float target = now - part.at;
    bool ends = target >= inner->duration;
    if (!inner->begun) Begin(*inner);
    inner->elapsed = std::min(target, inner->duration);
    if (ends) part.done = true;
    if (!inner->extras || inner->extras->parts.empty()) {
      Apply(*inner, ends || inner->duration <= 0 ? 1 : inner->elapsed / inner->duration);
    } else {
      StepParts(*inner);
    }
    if (ends && tween.Get() && inner->extras) {
      Action<> complete = inner->extras->complete;
      complete();
    }
    if (data.generation != generation) return;
  }
}

void TweenPool::RewindParts(Tween::Data& data) {
  if (!data.extras) return;
  for (auto& part : data.extras->parts) {
    part.done = false;
    if (Tween::Data* inner = part.tween.Get()) {
      inner->elapsed = 0;
      RewindParts(*inner);
    }
  }
}

// True when the tween has run its last loop.
bool TweenPool::EndLoop(Tween::Data& data) {
  if (data.loopsLeft > 0 && --data.loopsLeft == 0) return true;
  data.elapsed = data.duration > 0 ? std::fmod(data.elapsed, data.duration) : 0;
  if (data.backAndForth) data.backward = !data.backward;
  RewindParts(data);
  if (data.extras && data.extras->loop) {
    Action<> loop = data.extras->loop;
    loop();
  }
  return false;
}

void TweenPool::Advance(Tween::Data& data, float seconds) {
  seconds *= data.speed;
  if (data.delay > 0) {
    data.delay -= seconds;
    if (data.delay > 0) return;
    seconds = -data.delay;
    data.delay = 0;
  }
  if (!data.begun) Begin(data);
  data.elapsed += seconds;
  bool ends = data.elapsed >= data.duration;
  float t = ends ? 1 : data.elapsed / data.duration;
  if (data.backward) t = 1 - t;
  if (!data.extras) {
    Apply(data, t);
    if (ends && EndLoop(data)) Release(data);
    return;
  }
  uint32_t generation = data.generation;
  if (!data.extras->parts.empty()) StepParts(data);
  if (data.generation == generation) Apply(data, t);
  if (data.generation == generation && data.extras->step) {
    Action<> step = data.extras->step;
    step();
  }
  if (data.generation != generation || !ends) return;
  if (!EndLoop(data)) return;
  if (data.generation != generation) return;
  Action<> complete = data.extras->complete;
  Release(data);
  complete();
}

void Tween::Step(float gameSeconds, float realSeconds) {
  TweenPool& pool = Pool();
  if (pool.alive == 0) return;
  uint32_t step = ++pool.step;
  int count = pool.used;
  for (int i = 0; i < count; ++i) {
    Data& data = pool.At(i);
    if (!data.alive || data.paused || data.isPart || data.bornInStep == step) continue;
    if (data.owner.slot && !data.owner.Get()) {
      pool.Release(data);
      continue;
    }
    float seconds = data.clock == TweenClock::Game ? gameSeconds : realSeconds;
    if (!data.extras) {
      pool.Advance(data, seconds);
    } else {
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
  World::changed = true;
}

Tween::Tween(Data* data) : data_(data), generation_(data->generation) {}
Tween::Data* Tween::Get() const { return data_ && data_->generation == generation_ && data_->alive ? data_ : nullptr; }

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
  float none[2] = {};
  Tween tween = Floats(node, &node->anchored_.x, 2, none, seconds);
  tween.data_->Extras().isWorldMove = true;
  tween.data_->Extras().worldTarget = world;
  return tween;
}
Tween Tween::LocalMove(Node* node, Vec3 to, float seconds) {
  Vec2 anchor = node->AnchorPoint();
  return AnchoredMove(node, Vec2(to) - anchor, seconds);
}
Tween Tween::LocalMoveX(Node* node, float to, float seconds) {
  return AnchoredMoveX(node, to - node->AnchorPoint().x, seconds);
}
Tween Tween::LocalMoveY(Node* node, float to, float seconds) {
  return AnchoredMoveY(node, to - node->AnchorPoint().y, seconds);
}
Tween Tween::AnchoredMove(Node* node, Vec2 to, float seconds) {
  return Floats(node, &node->anchored_.x, 2, &to.x, seconds);
}
Tween Tween::AnchoredMoveX(Node* node, float to, float seconds) {
  return Floats(node, &node->anchored_.x, 1, &to, seconds);
}
Tween Tween::AnchoredMoveY(Node* node, float to, float seconds) {
  return Floats(node, &node->anchored_.y, 1, &to, seconds);
}
Tween Tween::Scale(Node* node, Vec3 to, float seconds) { return Floats(node, &node->scale_.x, 3, &to.x, seconds); }
Tween Tween::Rotate(Node* node, Vec3 to, float seconds) {
  return Floats(node, &node->rotation_.x, 3, &to.x, seconds);
}
Tween Tween::RotateBy(Node* node, Vec3 by, float seconds) {
  Tween tween = Rotate(node, by, seconds);
  tween.data_->Extras().isRelative = true;
  return tween;
}
Tween Tween::Size(Node* node, Vec2 to, float seconds) { return Floats(node, &node->sizeDelta_.x, 2, &to.x, seconds); }
Tween Tween::Fade(Graphic* graphic, float alpha, float seconds) {
  return Floats(graphic, &graphic->color.a, 1, &alpha, seconds);
}
Tween Tween::Fade(CanvasGroup* group, float alpha, float seconds) {
  return Floats(group, &group->alpha, 1, &alpha, seconds);
}
Tween Tween::Tint(Graphic* graphic, Color to, float seconds) {
  return Floats(graphic, &graphic->color.r, 4, &to.r, seconds);
}
Tween Tween::Fill(Image* image, float to, float seconds) { return Floats(image, &image->fill, 1, &to, seconds); }

Tween Tween::Value(const Object* owner, float from, float to, float seconds, std::function<void(float)> apply) {
  Tween tween = Floats(owner, nullptr, 0, nullptr, seconds);
  tween.data_->from[0] = from;
  tween.data_->to[0] = to;
  tween.data_->Extras().apply = std::move(apply);
  return tween;
}
Tween Tween::Delay(const Object* owner, float seconds, Action<> action) {
  Tween tween = Floats(owner, nullptr, 0, nullptr, seconds);
  if (action) tween.data_->Extras().complete = std::move(action);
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
  if (data->owner.slot && !data->owner.Get()) return Kill();
  data->delay = 0;
  data->speed = 1;
  data->loopsLeft = 1;
  Pool().Advance(*data, data->duration - data->elapsed + 1e-3f);
}
void Tween::Pause() const {
  if (Data* data = Get()) data->paused = true;
}
void Tween::Play() const {
  if (Data* data = Get()) data->paused = false;
}
void Tween::Restart() const {
  Data* data = Get();
  if (!data) return;
  data->elapsed = 0;
  data->loopsLeft = data->loops;
  data->backward = data->paused = false;
  TweenPool::RewindParts(*data);
}
bool Tween::IsAlive() const { return Get() && !(data_->owner.slot && !data_->owner.Get()); }
bool Tween::IsPlaying() const { return IsAlive() && !data_->paused; }
float Tween::Elapsed() const { return Get() ? data_->elapsed : 0; }
float Tween::Duration() const { return Get() ? data_->duration : 0; }

namespace {
template <class Match, class Do>
void ForEachTween(const Match& match, const Do& act) {
  TweenPool& pool = Pool();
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
int Tween::Count() { return Pool().alive; }

Sequence::Sequence(const Object* owner) : whole_(Tween::Delay(owner, 0)) { whole_.data_->Extras(); }

Sequence& Sequence::Insert(float at, Tween part) {
  Tween::Data* data = part.Get();
  Tween::Data* whole = whole_.Get();
  if (!data || !whole) return *this;
  data->isPart = true;
  at += std::exchange(data->delay, 0.f);
  whole->Extras().parts.push_back({at, part});
  whole->duration = std::max(whole->duration, at + data->duration);
  lastStart_ = at;
  return *this;
}
Sequence& Sequence::Append(Tween part) { return Insert(whole_.Duration(), part); }
Sequence& Sequence::Join(Tween part) { return Insert(lastStart_, part); }
Sequence& Sequence::Wait(float seconds) {
  if (Tween::Data* whole = whole_.Get()) lastStart_ = whole->duration += seconds;
  return *this;
}
Sequence& Sequence::Call(Action<> action) { return Append(Tween::Delay(nullptr, 0, std::move(action))); }
