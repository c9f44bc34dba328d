#pragma once

#include "game/level_screens/going_on/UINeedMoreSpecial.h"

namespace GamePlay {

// The same with adverts, for less; it takes more than one.
class UINeedMoreSpecialAds : public UINeedMoreSpecial {
 public:
  Ref<Text> txtWatch;
  int numTimeWatch = 0, numTimeRequire = 0;

  void OnStart() override;

  FIELDS(UINeedMoreSpecialAds, txtWatch)

 protected:
  Advert GetAdvert() const override;
  void OnAdvertWatched() override;

 private:
  void ShowWatched();
};

}  // namespace GamePlay
