#pragma once

#include "game/events/stages/ticket/GoldenTicketDropdown.h"
#include "game/level_screens/start/PuzzleDropDown.h"
#include "game/level_screens/start/UpgradeDropDownController.h"

struct LevelData;

// The strip above the level's goal that falls into view with offers; gone when it has none.
class DropDownController : public Component {
 public:
  Ref<Node> itemRoot;
  Ref<UpgradeDropDownController> upgradeDropDown;
  Ref<PuzzleDropDown> puzzleDropDrown;
  Ref<GoldenTicket::GoldenTicketDropdown> goldenTicketDropdown;
  float timeDelay = 1, yStartPosition = 510, yEndPosition = 430, animDuration = 0.5f;

  // A stop of the tour brings neither clovers nor points for the pass.
  void Init(const LevelData& levelData, bool isTourStop);

  FIELDS(DropDownController, itemRoot, upgradeDropDown, puzzleDropDrown, goldenTicketDropdown, timeDelay,
         yStartPosition, yEndPosition, animDuration)
};
