#pragma once

#include <cstring>
#include <type_traits>
#include <utility>

#include "engine/object/Function.h"
#include "engine/object/Object.h"

// A callback that may come late. Either one method of one object, and then two actions made from the same
// pair are equal, or a function with an optional owner. It is not called once its owner is destroyed.
template <class... Args>
class Action {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  template <class T, class Base, class... Params>
  requires std::is_base_of_v<Base, T> Action(T* target, void (Base::*method)(Params...)) {
    static_assert(sizeof(method) <= sizeof(call_.method));
    call_.target = target;
    call_.invoke = &InvokeMethod<T, Base, Params...>;
    std::memcpy(call_.method, &method, sizeof(method));
    if constexpr (std::is_base_of_v<Object, T>) call_.owner = target->Id();
  }

  // A function that lives as long as its owner.
  template <class F>
  requires std::is_invocable_v<F, Args...> Action(const Object* owner, F function)
      : Action(std::move(function)) {
    call_.owner = IdOf(owner);
  }

  template <class F>
  requires(std::is_invocable_v<F, Args...> && !std::is_same_v<std::decay_t<F>, Action>) Action(F function)
      : function_(std::move(function)) {}

  // True when there is something to call and its owner, if it has one, still lives.
  explicit operator bool() const { return (call_.invoke || function_) && !IsOwnerGone(); }
  bool IsOwnerGone() const { return call_.owner.slot && !call_.owner.Get(); }

  // Safe even if the call replaces or destroys the place that this action stands in.
  void operator()(Args... args) const {
    if (*this) CallUnchecked(std::forward<Args>(args)...);
  }
  const ObjectId& Owner() const { return call_.owner; }
  // For a caller that has just seen the owner alive.
  void CallUnchecked(Args... args) const {
    // A method's call has read all it needs before it begins; a function must be kept alive while it runs.
    if (!function_) [[likely]]
      return call_.invoke(call_, std::forward<Args>(args)...);
    Function<void(Args...)> keep = function_;
    keep(std::forward<Args>(args)...);
  }

  friend bool operator==(const Action& a, const Action& b) {
    return a.function_ == b.function_ && a.call_.target == b.call_.target && a.call_.owner == b.call_.owner &&
           a.call_.invoke == b.call_.invoke &&
           std::memcmp(a.call_.method, b.call_.method, sizeof(a.call_.method)) == 0;
  }

 private:
  // Plain data, so that calling a method copies a few words and no more.
  struct Call {
    ObjectId owner;
    void* target = nullptr;
    void (*invoke)(const Call&, Args...) = nullptr;
    unsigned char method[16] = {};
  };

  template <class T, class Base, class... Params>
  static void InvokeMethod(const Call& call, Args... args) {
    void (Base::*method)(Params...);
    std::memcpy(&method, call.method, sizeof(method));
    auto* target = static_cast<T*>(call.target);
    if constexpr (sizeof...(Params) == 0)
      (target->*method)();
    else
      (target->*method)(std::forward<Args>(args)...);
  }

  Call call_;
  Function<void(Args...)> function_;
};
