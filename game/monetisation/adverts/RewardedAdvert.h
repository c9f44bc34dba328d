#pragma once

#include <string>

#include "engine/object/Action.h"

class Button;

// A button that pays with a video. Without a connection or a video it says so, and nothing happens.
//
//   RewardedAdvert::Watch(*btnWatch, "FreeCoinTopbar", {this, &UIFreeCoin::OnWatched});
class RewardedAdvert {
 public:
  // `onWatched` comes when the reward was earned; `onEnd` in any case, once the button may be used again.
  static void Watch(Button& button, const std::string& place, Action<> onWatched, Action<> onEnd = {});
};
