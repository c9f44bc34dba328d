#pragma once

#include "game/ui/widgets/Countdown.h"

namespace EventChefRace {

// The time left of the chef race. It tells its screen by EventTimeEnded when that runs out.
class ChefRaceTimer : public Countdown {
 public:
  void OnStart() override;

 private:
  void ShowFinish() { txtTime->SetTerm("txt_finish"); }
};

}  // namespace EventChefRace
