#pragma once

#include <string>

#include "engine/object/Action.h"

class Button;

// A button that pays with a video. Without a connection or a video it says so, and nothing happens.
//
//   RewardedAdvert::Watch(*btnWatch, "FreeCoinTopbar", {this, &UIFreeCoin::OnWatched});
class RewardedAdvert {
 public:
  // `onWatched` comes when the reward was earned, whether the button is still there or not; `onEnd` in any
  // case, once the button may be used again. False without a connection.
  static bool Watch(Button& button, const std::string& place, Action<> onWatched, Action<> onEnd = {});
  // At the button that asked last: there is none after all.
  static void TellNone();
};
