#pragma once

#include <functional>
#include <type_traits>

// What belongs to the player, and isn't saved, begins anew with the saved game: once another one is here, it
// is as at the start of the game. Stands right after the variables:
//
//   static inline int cachedScore = 0;  // not yet shown on the map
//   OF_PLAYER(cachedScore);
//
// What needs more than its first value gives a function instead, or the method of a manager that lives for
// the whole run: OF_PLAYER(&EventPopupManager::ResetAll);
#define OF_PLAYER(...) OF_PLAYER_IN(__LINE__, __VA_ARGS__)
#define OF_PLAYER_IN(line, ...) OF_PLAYER_AT(line, __VA_ARGS__)
#define OF_PLAYER_AT(line, ...) \
  [[maybe_unused]] static inline const bool ofPlayerInLine##line = OfPlayer::Add(__VA_ARGS__)

class OfPlayer {
 public:
  static void BeginAnew();

  template <class... Parts>
  static bool Add(Parts&&... parts) {
    (AddOne(std::forward<Parts>(parts)), ...);
    return true;
  }

 private:
  template <class Part>
  static void AddOne(Part&& part) {
    if constexpr (std::is_member_function_pointer_v<Part>)
      OnNewGame([part] { Call(part); });
    else if constexpr (std::is_lvalue_reference_v<Part> && !std::is_function_v<std::remove_reference_t<Part>>)
      OnNewGame([&part, first = part] { part = first; });
    else
      OnNewGame(part);
  }
  template <class Manager>
  static void Call(void (Manager::*method)()) {
    if (Manager::HasInstance()) (Manager::Instance().*method)();
  }
  static void OnNewGame(std::function<void()> begin);
};
