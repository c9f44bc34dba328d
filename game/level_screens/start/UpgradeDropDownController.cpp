/*
 * Asks for the recommended upgrade of the current restaurant and shows its picture, or switches
 * its own node off; the same check is handed to the upgrade screen as its callback.
 */
#include "game/level_screens/start/UpgradeDropDownController.h"

#include "engine/canvas/Button.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableGlobal.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"

COMPONENT(UpgradeDropDownController);

void UpgradeDropDownController::OnCreate() {
  if (auto* button = GetComponent<Button>())
    button->AddListener({this, [this] {
                           // What was bought there is no advice any more.
                           UIUtils::OpenUpgrade(GamePlay::Whereabouts::currentRes,
                                                {this, &UpgradeDropDownController::CheckShowDropDown});
                         }});
}

void UpgradeDropDownController::CheckShowDropDown() {
  // Filled in by GetRecommendItemImage. It stays null while the feature is locked, so it may be
  // read only once a picture is there.
  const UpgradeData* item = nullptr;
  SpritePtr picture;
  if (GameUtils::IsFeatureUnlocked(TableGlobal::Get().upgradeUnlock))
    picture = UpgradeUtils::GetRecommendItemImage(GamePlay::Whereabouts::currentRes, item);
  // A locked feature and a missing recommendation end alike, with no picture and a hidden node.
  node().SetActive(picture != nullptr);
  if (!picture) return;
  upgradeItemRecommended->SetSprite(picture);
  upgradeItemRecommended->node().SetRotation({0, 0, item->rotation});
}
