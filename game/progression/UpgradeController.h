#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/progression/UpgradeConfig.h"
#include "game/progression/UpgradeItem.h"
#include "game/progression/Upgrade_State.h"
#include "game/ui/UIPopup.h"

class Atlas;

// The upgrade screen of a restaurant: a card for each kitchen item, on which its next level is bought.
class UpgradeController : public UIPopup {
 public:
  struct UpgradeArgs {
    int mapId = 0, regionId = 0;
    std::shared_ptr<const Atlas> atlas;
    const UpgradeConfig* data = nullptr;
    int exchangeRate = 0;
    std::vector<UpgradeProgressData> data_progress;
  };

  static inline bool haveTutUpgrade = false;  // a tutorial will open the screen, so the map does not
  static inline const UpgradeData* recommendItemData = nullptr;

  UpgradeArgs upgradeArgs;
  Ref<ScrollRect> scrollRect;
  Ref<UpgradeItem> upgradeItemPrefab;

  void OnShow() override;
  void OnHideAnimation() override;
  void OnDestroy() override;

  // Of the item's own row and that of its next level, or twice its top row.
  Upgrade_State GetUpgradeStateEnum(const UpgradeData& currentData, const UpgradeData& nextData) const;
  void UpdateRecommendData() const;
  void OnClickBtnUpgrade(UpgradeItem& item);

  FIELDS(UpgradeController, scrollRect, upgradeItemPrefab)

 private:
  void CreateItems();
  void UpdateUi();
  void CheckDeliveries();
  void OnBought(const UpgradeData& level);

  std::vector<Ref<UpgradeItem>> listUpgradeItems;
  bool isTopBarShown_ = false;
};
