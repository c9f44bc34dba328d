#pragma once

#include "game/level_screens/going_on/UINeedMoreTime.h"

namespace GamePlay {

// As UINeedMoreTime, but a video can be watched instead of paying: it brings fewer seconds.
class UINeedMoreTimeAds : public UINeedMoreTime {
 protected:
  Advert GetAdvert() const override;
  void OnAdvertWatched() override;
};

}  // namespace GamePlay
