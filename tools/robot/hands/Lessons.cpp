#include "tools/robot/hands/Lessons.h"

#include <utility>

#include "engine/app/Driver.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/lessons/TutorialManager.h"

static constexpr const char *kPlace = "UIFocusHelper/area1", *kAround = "UIFocusHelper/_coverImage";

bool Lessons::IsShown() { return Driver::IsShown("UIFocusHelper/rootNode"); }

bool Lessons::Follow() {
  if (!IsShown()) return false;
  bool hasTappedAround = false;
  for (double waited = 0; waited < 3; waited += 0.1) {
    Driver::Wait(0.1);
    if (!IsShown()) return true;  // ended by itself
    if (!Driver::IsShown(kPlace) || TutorialManager::Instance().isTweenBubble) continue;
    try {
      Driver::Tap(kPlace);
      return true;
    } catch (const DriverError&) {  // its screen is still sliding in, or nothing is lit up
      if (waited > 1.5 && !std::exchange(hasTappedAround, true)) Driver::Tap(kAround);
    }
  }
  throw DriverError("a lesson shows nothing to tap");
}

int Lessons::FollowAll() {
  int taps = 0;
  for (double quiet = 0; quiet < 2.5; quiet += 0.1) {
    Driver::Wait(0.1);
    if (!IsShown()) continue;
    Follow();
    quiet = 0;
    if (++taps > 30) throw DriverError("the lessons do not end");
  }
  return taps;
}

void Lessons::Skip() {
  for (const TutorialData& row : TableManager::Instance().tableTutorialMap->configs)
    DataManager::Get().tutorial.SetInt(row.save_key, 1);
  TutorialMapManager::Instance().ResetAll();
}
