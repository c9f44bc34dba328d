#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/DoubleTap.h"
#include "engine/object/Singleton.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/data/OfPlayer.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "game/progression/upgrades/UpgradeDetailController.h"
#include "game/progression/upgrades/UpgradeProgressController.h"
#include "game/progression/upgrades/UpgradeTabButton.h"
#include "game/progression/upgrades/UpgradeTabController.h"
#include "game/progression/upgrades/Upgrade_State.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class Atlas;

// The upgrade screen of a restaurant: machines and ingredients on two tabs, and beside them what the selected
// one becomes.
class UpgradeController : public SingletonOnce<UpgradeController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIUpgrade;

  struct UpgradeArgs {
    int mapId = 0, regionId = 0;
    std::shared_ptr<const Atlas> atlas;
    const UpgradeConfig* data = nullptr;
    int exchangeRate = 0;
    std::vector<UpgradeProgressData> data_progress;
  };

  static constexpr const char* KEY_TUT_DELIVERY1 = "delivery1";
  static constexpr const char* KEY_TUT_DELIVERY2 = "delivery2";
  static inline bool haveTutUpgrade = false;  // a tutorial will open the screen, so the map does not
  static inline const UpgradeData* recommendItemData = nullptr;
  OF_PLAYER(haveTutUpgrade, recommendItemData);

  UpgradeArgs upgradeArgs;
  Ref<UpgradeProgressController> upgradeProgress;
  Ref<UpgradeTabController> machineTab, ingredientTab;
  Ref<UpgradeTabButton> upgradeMachineBtn, upgradeIngredientBtn;
  Ref<UpgradeItem> upgradeItemPrefab;
  Ref<UpgradeRow> upgradeRowPrefab;
  Ref<UpgradeDetailController> upgradeDetail;
  Ref<Node> blockTouch;
  std::vector<const UpgradeData*> listNotClaimDatas;
  bool claimPopupOpening = false, dontShowClaimPopup = false;
  bool isGiftFlying = false;  // until it is there, nothing is tapped

  void Init(UpgradeArgs given);
  using UIPopup::Init;

  void InitEvents() override;
  void OnShow() override;
  void OnHideAnimation() override;

  // For tutorials and for whoever sends the player to one item.
  void AutoSelectItem(int itemId);
  void DoUpgradeItem();
  void DoSpeedUp();

  void OnClickBtnMachine() { OpenTab(true); }
  void OnClickBtnIngredient() { OpenTab(false); }
  void OnSelectItem(UpgradeItem& item);
  // After the item's next level was paid for.
  void OnUpgradeSuccess(UpgradeItem* upgradeItem);
  void UpdateUiState(UpgradeItem* upgradeItem);
  // Hands out what has arrived, unless that is happening already.
  void CheckClaim();
  void ShowBlockTouch() { blockTouch->SetActive(true); }
  void HideBlockTouch() { blockTouch->SetActive(isGiftFlying || isBuying_); }
  void BeginPurchase();
  void SetDontShowClaimPopup() { dontShowClaimPopup = true; }
  void ResetDontShowClaimPopup() { dontShowClaimPopup = false; }

  // Of the item's own row and that of its next level, or twice its top row.
  Upgrade_State GetUpgradeStateEnum(const UpgradeData& currentData, const UpgradeData& nextData) const;
  void UpdateRecommendData() const;
  static std::shared_ptr<const Atlas> GetAtlas();
  static SpritePtr GetSprite(const std::string& name);

  FIELDS(UpgradeController, upgradeProgress, machineTab, ingredientTab, upgradeMachineBtn,
         upgradeIngredientBtn, upgradeItemPrefab, upgradeRowPrefab, upgradeDetail, blockTouch)

 private:
  void OpenTab(bool isMachine);
  void OnPurchaseShown();
  void ShowRecommended();
  void OnUpgradeUpdateUi(UpgradeUpdateUiEvent event);

  bool isBuying_ = false;  // while a purchase is shown, nothing is tapped: its button becomes another
  DoubleTap::Press boughtBy_;
};
