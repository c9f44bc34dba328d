#pragma once

#include "game/level_screens/going_on/ContinueOffer.h"

namespace GamePlay {

// The last guest has left and hardly any time is left: more of both. No booster pays for this one.
class UINeedMoreSpecial : public ContinueOffer {
 public:
  Ref<Text> txtContentReward;  // what the goal lacks

  void OnStart() override;

  FIELDS(UINeedMoreSpecial, txtContentReward)

 protected:
  Terms GetTerms() const override;
  void Grant() override;
};

}  // namespace GamePlay
