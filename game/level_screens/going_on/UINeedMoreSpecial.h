#pragma once

#include "game/level_screens/going_on/ContinueOffer.h"

namespace GamePlay {

// The last guest has left and hardly any time is left: more of both. No booster pays for this one.
class UINeedMoreSpecial : public ContinueOffer {
 protected:
  Terms GetTerms() const override;
  void Grant() override;
};

}  // namespace GamePlay
