#pragma once

#include "game/level_screens/going_on/UINeedMoreTime.h"

namespace GamePlay {

// The same with an advert, for fewer seconds.
class UINeedMoreTimeAds : public UINeedMoreTime {
 protected:
  Advert GetAdvert() const override;
  void OnAdvertWatched() override;
};

}  // namespace GamePlay
