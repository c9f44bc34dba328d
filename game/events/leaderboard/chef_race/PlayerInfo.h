#pragma once

#include <vector>

#include "engine/effects/Puppet.h"
#include "game/data/DataChefRace.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/social/PersonRow.h"

namespace EventChefRace {

// A lane of the race: who runs there, how far they have come, and the gift of their place. The player's
// runner goes on from where it was seen last; what was won is paid when it arrives.
class PlayerInfo : public PersonRow {
 public:
  Ref<Puppet> runner;
  Ref<Node> runnerRoot;    // what moves
  Ref<Node> flag, flagMe;  // with the score, behind the runner
  Ref<Node> startPos, endPos, completePoint;
  std::vector<Ref<Button>> gifts;  // of the first three places
  Ref<Text> txtBotId, playerId;    // seen by testers

  void OnCreate() override;
  void Init(const PlayerModel& racer);
  bool IsMe() const { return playerModel_.id == ChefRaceManager::myId; }
  // At once, for whoever does not wait for the runner.
  void Arrive();

  FIELDS(PlayerInfo, runner, runnerRoot, flag, flagMe, startPos, endPos, completePoint, gifts, txtBotId,
         playerId)

 private:
  void ShowIsMe(bool isMe) override;
  void ShowGift();
  float StepsToMove(int score) const;
  void PlaceOther();
  void Run();
  void OnRan();
  void Finish();

  PlayerModel playerModel_;
  int goal_ = 1;
};

}  // namespace EventChefRace
