#pragma once

#include "engine/canvas/ListView.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataChefRace.h"
#include "game/social/PersonRow.h"

namespace EventChefRace {

// A racer beside the level's goal.
class PlayerItemLevelGoal : public PersonRow {
 public:
  void Init(const PlayerModel& racer);
};

// The chef race beside a level's goal: how the round stands, or a way to begin one.
class ChefRaceDropdownController : public Component {
 public:
  Ref<Node> itemRoot, rootStart, rootRace;
  Ref<Button> btnStart, btnStartDis, btnOpen, btnOpenRace, btnOpenDis;
  Ref<ListView> scrollView;
  float timeDelay = 0.3f, yStartPosition = 115, yEndPosition = 0, animDuration = 0.5f;

  void OnStart() override;

  FIELDS(ChefRaceDropdownController, itemRoot, rootStart, rootRace, btnStart, btnStartDis, btnOpen,
         btnOpenRace, btnOpenDis, scrollView, timeDelay, yStartPosition, yEndPosition, animDuration)

 private:
  void Show();
  void ShowRacers();
  void OnClickBtnStart();
  void OnEventTimeEvent(EventTimeEnded) { Show(); }
  void OnGetPlayerData(GetPlayerDataEvent event);
};

}  // namespace EventChefRace
