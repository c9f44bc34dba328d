#pragma once

#include <type_traits>
#include <utility>

// Any function of one form; copies share it. The standard's own can do more, but is slow to compile in a
// header that nearly every file reads.
template <class Form>
class Function;

template <class Result, class... Args>
class Function<Result(Args...)> {
 public:
  Function() = default;
  template <class F>
  requires(std::is_invocable_r_v<Result, F&, Args...> && !std::is_same_v<std::decay_t<F>, Function>)
      Function(F function)
      : held_(new Holder<F>(std::move(function))) {}
  Function(const Function& other) : held_(other.held_) {
    if (held_) ++held_->users;
  }
  Function(Function&& other) noexcept : held_(std::exchange(other.held_, nullptr)) {}
  Function& operator=(Function other) noexcept {
    std::swap(held_, other.held_);
    return *this;
  }
  ~Function() {
    if (held_ && --held_->users == 0) delete held_;
  }

  explicit operator bool() const { return held_; }
  bool operator==(const Function&) const = default;  // the same one, not one that does the same

  Result operator()(Args... args) const { return held_->Call(std::forward<Args>(args)...); }

 private:
  struct Held {
    int users = 1;
    virtual ~Held() = default;
    virtual Result Call(Args... args) = 0;
  };
  template <class F>
  struct Holder final : Held {
    explicit Holder(F function) : function(std::move(function)) {}
    Result Call(Args... args) override { return static_cast<Result>(function(std::forward<Args>(args)...)); }
    F function;
  };

  Held* held_ = nullptr;
};
