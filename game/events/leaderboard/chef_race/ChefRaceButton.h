#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/RaceEvents.h"
#include "game/map/MapButton.h"

namespace EventChefRace {

// The map's way to the chef race, with the time left and the player's place.
class ChefRaceButton : public SingletonOnce<ChefRaceButton, MapButton> {
 public:
  Ref<Node> rank;
  Ref<Text> txtRank;

  void OnCreate() override;
  FIELDS(ChefRaceButton, rank, txtRank)

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  void Open() override;
  int* NewScore() override;
  std::string ScoreIcon() override { return "race/ico_race"; }

 private:
  void OnRank(RefreshRankEvent) { Refresh(); }
  void OnRoundEnd(RoundEndEvent) { Refresh(); }
};

}  // namespace EventChefRace
