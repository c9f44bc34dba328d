#pragma once

#include "game/level_screens/going_on/ContinueOffer.h"

namespace GamePlay {

// The clock has run out with guests still to serve: more seconds.
class UINeedMoreTime : public ContinueOffer {
 protected:
  Terms GetTerms() const override;
  void Grant() override;
};

}  // namespace GamePlay
