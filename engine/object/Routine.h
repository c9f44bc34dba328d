#pragma once

#include <coroutine>
#include <exception>
#include <utility>

#include "engine/object/Function.h"
#include "engine/object/Ref.h"

class Component;
struct RoutineState;

// Waiting code written straight down. Made by calling a function that uses co_await; it runs once a component
// has started it, or another routine awaits it.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  // Awaiting a routine runs it to its end inside the one that waits.
  bool await_ready() const { return !handle_ || handle_.done(); }
  std::coroutine_handle<> await_suspend(Handle outer);
  void await_resume();

 private:
  friend class Routines;
  Handle handle_;
};

// What a routine waits for. Every wait yields at least once, even one of 0 seconds.
struct Wait {
  enum class For { Frame, FrameEnd, GameTime, RealTime, Condition } kind = For::Frame;
  double seconds = 0;
  Function<bool()> condition;

  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle handle);
  void await_resume() const {}
};

inline Wait NextFrame() { return {Wait::For::Frame}; }
inline Wait EndOfFrame() { return {Wait::For::FrameEnd}; }
inline Wait Seconds(double seconds) { return {Wait::For::GameTime, seconds}; }
inline Wait RealSeconds(double seconds) { return {Wait::For::RealTime, seconds}; }
// A condition that keeps more than plain values must be a variable of its own; written inside the co_await,
// the compiler in use (g++ 12) would destroy what it keeps twice.
inline Wait Until(Function<bool()> condition) { return {Wait::For::Condition, 0, std::move(condition)}; }

// A running routine, to stop it. Stopping one that has ended does nothing.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(RoutineState& state);
  void Stop();
  bool IsRunning() const;

 private:
  Ref<RoutineState> state_;
};

struct Routine::promise_type {
  RoutineState* state = nullptr;
  Handle outer;
  std::exception_ptr failure;

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  struct Final {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle handle) noexcept;
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { failure = std::current_exception(); }
};

// The frame loop's side of routines.
class Routines {
 public:
  static RoutineHandle Start(Component* owner, Routine routine);
  static void StopAllOf(Component* owner);
  static void Step();      // resumes those whose wait is over
  static void EndFrame();  // resumes those that wait for the frame's end
  static void Clear();
};
