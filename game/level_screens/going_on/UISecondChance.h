#pragma once

#include "game/gameplay/GamePreviousState.h"
#include "game/level_screens/going_on/ContinueOffer.h"

namespace GamePlay {

// Something forbidden has happened: it is forgiven.
class UISecondChance : public ContinueOffer {
 public:
  Ref<Text> txtContentReward;
  GamePreviousState preState = GamePreviousState::None;  // what has happened

  void OnStart() override;

  FIELDS(UISecondChance, txtContentReward)

 protected:
  Terms GetTerms() const override;
  void Grant() override;

 private:
  static void CalmGuests();
  static void FreezeGuests();
};

}  // namespace GamePlay
