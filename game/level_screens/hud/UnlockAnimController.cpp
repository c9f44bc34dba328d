/*
 * Finds the kitchen items whose upgrade level has risen above the one last shown, and switches on
 * the animations written for the new level. The level shown is saved for each restaurant, so an
 * upgrade plays once.
 */
#include "game/level_screens/hud/UnlockAnimController.h"

#include "engine/effects/Puppet.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/items/Kitchen.h"

COMPONENT(UnlockAnimItem);
COMPONENT(UnlockAnimController);

using GamePlay::GamePlayManager;

void UnlockAnimItem::OnEnable() {
  for (Puppet* figure : node().GetInChildren<Puppet>()) figure->Initialize();
}

bool UnlockAnimController::CheckPlayAnim() {
  GamePlayManager* level = GamePlayManager::Instance();
  if (!level || !level->objGamePlay) return false;
  DataMap& saved = DataManager::Get().GetDataMap(GamePlayManager::currentRes);
  std::vector<UnlockAnimItem*> items = level->objGamePlay->GetInChildren<UnlockAnimItem>();
  bool hasAnim = false;
  for (UnlockAnimItem* item : items) {
    int shown = saved.GetInt(item->configName), now = Kitchen::UpgradeLevel(item->configName);
    if (!item->isItemListener || !Kitchen::IsUnlocked(item->configName) || shown >= now ||
        (now == 1 && item->ignoreAnimLevel1))
      continue;
    for (UnlockAnimItem* other : items) {
      if (other->configName != item->configName ||
          (other->levelUpgradePlay != -1 &&
           (other->levelUpgradePlay != now || shown >= other->levelUpgradePlay)))
        continue;
      // Off and on again, so that OnEnable runs and prepares the puppets even if the node was
      // already active.
      other->node().SetActive(false);
      other->node().SetActive(true);
    }
    // Saving inside the loop makes later listeners of the same name skip. Going from 1 to 3 plays
    // tags for 3 or -1, not 2.
    saved.SetInt(item->configName, now);
    hasAnim = true;
  }
  return hasAnim;
}
