#include "game/progression/UpgradeController.h"

#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/progression/UpgradeUtils.h"

Upgrade_State UpgradeController::GetUpgradeStateEnum(const UpgradeData& currentData,
                                                     const UpgradeData& nextData) const {
  if (!UpgradeUtils::IsUnlocked(upgradeArgs.mapId, currentData)) return Upgrade_State::Lock;
  UpgradeModel saved = DataManager::Get().GetDataUpgrade(upgradeArgs.mapId).GetModel(currentData.id);
  if (saved.claim_dv == 0 && saved.IsCountDown()) return Upgrade_State::Count_Down;
  return currentData.level == nextData.level ? Upgrade_State::Full : Upgrade_State::Available;
}

void UpgradeController::UpdateRecommendData() const {
  recommendItemData = UpgradeUtils::FindRecommendItem(upgradeArgs.mapId);
}
