#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/RaceEvents.h"
#include "game/map/MapButton.h"

namespace GoldenTicket {

// The map's way to the golden ticket, from when on it has introduced itself. Its red dot: gifts wait.
class GoldenTicketButton : public SingletonOnce<GoldenTicketButton, MapButton> {
 public:
  void OnCreate() override;

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;
  std::string ScoreIcon() override { return "ticket/golden_ticket"; }
  int* NewScore() override;

 private:
  void OnClaimed(ClaimTicket) { Refresh(); }
  void OnBought(BuyGoldenTicket) { Refresh(); }
};

}  // namespace GoldenTicket
