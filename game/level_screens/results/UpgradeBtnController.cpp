/*
 * Keeps a button that opens the upgrades: it hides itself while the feature is locked, and its red
 * dot is worked out at the start and again on each UpgradeItemEvent.
 */
#include "game/level_screens/results/UpgradeBtnController.h"

#include "game/core/EventManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableGlobal.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"

COMPONENT(UpgradeBtnController);

using GamePlay::Whereabouts;

void UpgradeBtnController::OnStart() {
  btnUpgrade->AddListener({this, &UpgradeBtnController::OnClick});
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().upgradeUnlock)) node().SetActive(false);
  UpdateRedDot();
  EventManager::Subscribe(this, &UpgradeBtnController::OnUpgradeItem);
}

void UpgradeBtnController::UpdateRedDot() {
  int restaurant = Whereabouts::currentRes;
  // Both tests ask about the current restaurant; once that is fully upgraded the dot stays off,
  // whatever the first test says.
  redDot->SetActive(UpgradeUtils::CanMakeUpgrade(restaurant, true) &&
                    !UpgradeUtils::IsFullUpgrade(restaurant, true));
}

void UpgradeBtnController::OnClick() {
  UIUtils::OpenUpgrade(Whereabouts::currentRes);
  onClick();
}
