#pragma once

#include "engine/object/Action.h"

class Node;
class UIPopup;

// What lies before the player. Whatever comes by itself asks here whether there is room for it, and nowhere
// else:
//
//   Foreground::WhenFree({this, &UIMail::Open});
//
// Nobody has to tell it what opens or closes: it looks when it is asked.
class Foreground {
 public:
  enum Kind : unsigned {
    Loading = 1,     // the game's start, or a loading screen
    Elsewhere = 2,   // a level or the decorations: all that isn't the map
    MiniGame = 4,    // over the map
    Popup = 8,       // mini-games are such, too
    Notice = 16,     // a popup for which the map's panels don't make way
    Indicator = 32,  // the player waits for an answer
    Gift = 64,       // a reward box, or one that still flies
    Lesson = 128,    // one that runs; one that only waits for its turn does not count
    Advert = 256,    // or a form of the device: whether there may be some, or how many stars the game gets
    All = 511
  };

  // Answered by whoever shows them; see AtStart.h.
  static constexpr bool (*kNone)() = [] { return false; };
  static inline bool (*hasLoadingScreen)() = kNone;
  static inline bool (*hasMiniGame)() = kNone;
  static inline bool (*hasLesson)() = kNone;
  static inline bool (*hasAdvert)() = kNone;

  static bool Has(unsigned kinds);
  static bool IsFree(unsigned kinds = All) { return !Has(kinds); }
  // At once if it can be, or else soon after the last of these kinds has gone. What follows a popup within
  // 0.1 s still comes first. An action that waits already isn't kept twice, and none outlasts the player.
  static void WhenFree(Action<> action, unsigned kinds = All);

  // For whatever opens: nothing on it answers before the player can have seen it. What comes in the middle of
  // cooking, or of a mini-game, surprises, and waits longer.
  static void LetPlayerLook(Node& opened);

  // Whether it lies below no other popup that stays, nor below a gift.
  static bool IsInFront(const UIPopup& popup);
  // Of the popups with a frame one sees only the one in front. Called whenever that may have changed.
  static void ShowFront();
  // Neither seen nor tapped, but not switched off: what moves there goes on.
  static void Cover(Node& content, bool isCovered);
};
