#pragma once

#include "game/level_screens/going_on/ContinueOffer.h"

namespace GamePlay {

// The last guest has left with time on the clock: more guests.
class UINeedMoreCus : public ContinueOffer {
 protected:
  Terms GetTerms() const override;
  void Grant() override;
};

}  // namespace GamePlay
