/*
 * Lets the three offers settle whether they show, then hides the whole strip if no child of
 * itemRoot is active, or drops it into view. The offers must therefore be set up before the
 * children are looked at.
 */
#include "game/level_screens/start/DropDownController.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "game/gameplay/LevelData.h"

COMPONENT(DropDownController);

void DropDownController::Init(const LevelData& levelData, bool isTourStop) {
  upgradeDropDown->CheckShowDropDown();
  if (isTourStop) {
    puzzleDropDrown->node().SetActive(false);
    goldenTicketDropdown->node().SetActive(false);
  } else {
    puzzleDropDrown->Init();
    goldenTicketDropdown->Init(levelData.show_ui_hard == 1);
  }
  const auto& entries = itemRoot->children();
  if (std::none_of(entries.begin(), entries.end(), [](const Node* entry) { return entry->activeSelf(); }))
    return node().SetActive(false);
  float x = itemRoot->LocalPosition().x;
  // Scale 0 keeps the strip unseen during the delay. With the default values it then moves from
  // 510 to 430, passing the mark a little before it settles.
  itemRoot->SetScale(0.f);
  itemRoot->SetLocalPosition({x, yStartPosition, 0});
  Tween::Delay(this, timeDelay, [this] {
    itemRoot->SetScale(0.8f);
    Tween::LocalMoveY(itemRoot.Get(), yEndPosition, animDuration).SetEase(Ease::OutBack).UseRealTime();
  }).UseRealTime();
}
