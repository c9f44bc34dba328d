#include "engine/object/Routine.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/canvas/Layout.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

// One started routine: its outermost body, the innermost body that waits, and for what.
struct RoutineState : Object {
  Routine routine;
  Ref<Component> owner;
  Routine::Handle waiting;
  Wait wait;
  double due = 0;
  int64_t since = 0;  // the frame in which the wait began; only a later one can end it
  bool running = false;
  bool ended = false;
};

namespace {

constexpr double kRounding = 1e-6;  // ten frames of 0.1 s are a second

std::vector<std::shared_ptr<RoutineState>> all;

void Resume(RoutineState& state) {
  state.running = true;
  state.waiting.resume();
  state.running = false;
}

bool IsDue(const RoutineState& state) {
  if (state.since == Time::FrameCount()) return false;
  switch (state.wait.kind) {
    case Wait::For::Frame:
      return true;
    case Wait::For::FrameEnd:
      return false;
    case Wait::For::GameTime:
      return Time::Now() >= state.due - kRounding;
    case Wait::For::RealTime:
      return Time::RealNow() >= state.due - kRounding;
    case Wait::For::Condition:
      return state.wait.condition();
  }
  return true;
}

// Resumes what is ready among the routines that stood in the list at the call; newer ones wait for the next
// step.
template <class Ready>
void ResumeReady(const Ready& ready) {
  size_t count = all.size();
  for (size_t i = 0; i < count; ++i) {
    std::shared_ptr<RoutineState> state = all[i];
    if (state->ended || state->running) continue;
    Guarded("routine", [&] {
      bool due = true;
      try {
        due = ready(*state);
      } catch (...) {
        state->ended = true;
        throw;
      }
      if (due) Resume(*state);
    });
  }
  // What a routine holds may start and stop others when it is let go, so that comes last.
  std::vector<std::shared_ptr<RoutineState>> over;
  for (auto& state : all)
    if (state->ended && !state->running) over.push_back(std::move(state));
  if (!over.empty()) std::erase(all, nullptr);
}

}  // namespace

void Wait::await_suspend(Routine::Handle handle) {
  RoutineState& state = *handle.promise().state;
  state.waiting = handle;
  state.since = Time::FrameCount();
  state.due = kind == For::GameTime ? Time::Now() + seconds : Time::RealNow() + seconds;
  state.wait = std::move(*this);
}

std::coroutine_handle<> Routine::await_suspend(Handle outer) {
  handle_.promise().outer = outer;
  handle_.promise().state = outer.promise().state;
  return handle_;
}

void Routine::await_resume() {
  if (handle_ && handle_.promise().failure) std::rethrow_exception(handle_.promise().failure);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle handle) noexcept {
  promise_type& promise = handle.promise();
  if (promise.outer) return promise.outer;
  promise.state->ended = true;
  if (promise.failure) Guarded("routine", [&] { std::rethrow_exception(promise.failure); });
  return std::noop_coroutine();
}

RoutineHandle::RoutineHandle(RoutineState& state) : state_(&state) {}

void RoutineHandle::Stop() {
  if (state_) state_->ended = true;
  state_ = nullptr;
}

bool RoutineHandle::IsRunning() const { return state_ && !state_->ended; }

RoutineHandle Routines::Start(Component* owner, Routine routine) {
  if (!routine.handle_ || !owner->node().IsActive()) return {};
  auto state = std::make_shared<RoutineState>();
  state->waiting = routine.handle_;
  state->routine = std::move(routine);
  state->waiting.promise().state = state.get();
  state->owner = owner;
  owner->hasRoutines_ = true;
  all.push_back(state);
  Resume(*state);
  return RoutineHandle(*state);
}

void Routines::StopAllOf(Component* owner) {
  for (auto& state : all)
    if (state->owner == owner) state->ended = true;
  owner->hasRoutines_ = false;
}

void Routines::Step() {
  if (!all.empty()) ResumeReady(IsDue);
}

void Routines::EndFrame() {
  auto waits = [](const RoutineState& state) { return state.wait.kind == Wait::For::FrameEnd; };
  if (std::none_of(all.begin(), all.end(), [&](const auto& state) { return waits(*state); })) return;
  Layout::Update();  // who waits so long wants to know how large things have become
  ResumeReady(waits);
}

void Routines::Clear() { std::exchange(all, {}).clear(); }
