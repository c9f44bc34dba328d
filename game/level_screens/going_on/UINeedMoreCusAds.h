#pragma once

#include "game/level_screens/going_on/UINeedMoreCus.h"

namespace GamePlay {

// The same with an advert, for fewer guests.
class UINeedMoreCusAds : public UINeedMoreCus {
 protected:
  Advert GetAdvert() const override;
  void OnAdvertWatched() override;
};

}  // namespace GamePlay
