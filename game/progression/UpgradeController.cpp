/*
 * Fills the upgrade screen with one card per kitchen item and carries out purchases. OnShow takes
 * the arguments, builds the cards and starts a repeating check that claims arrived deliveries and
 * redraws. A card sends its tap back here; the purchase is then made at once or after a message
 * box, and the cards are refreshed before the bought one plays its animation.
 */
#include "game/progression/UpgradeController.h"

#include <set>

#include "game/core/AudioManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/UIUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/map/MapController.h"
#include "game/progression/UpgradePurchase.h"
#include "game/progression/UpgradeUtils.h"
#include "game/ui/MessageBoxData.h"
#include "game/ui/TipText.h"
#include "game/ui/TopBarManager.h"

COMPONENT(UpgradeController);

void UpgradeController::OnShow() {
  UIPopup::OnShow();
  TopBarManager::Instance().ShowTopBarCoinGem(false, -1);
  isTopBarShown_ = true;
  // Arguments of another type leave upgradeArgs as it was; without a table no cards are built and
  // the check for deliveries never starts.
  if (auto* given = std::any_cast<UpgradeArgs>(&args)) upgradeArgs = *given;
  if (!upgradeArgs.data) return;
  CreateItems();
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UpgradeController::CheckDeliveries}, 0, 1);
}

void UpgradeController::CreateItems() {
  upgradeItemPrefab->node().SetActive(false);
  std::set<int> seen;
  for (const UpgradeData& row : upgradeArgs.data->data) {
    // The table has a row for each level, so only the first visible row of an id makes a card.
    // Hidden rows are skipped before the id is noted, so they don't use it up.
    if (row.IsHidden() || !seen.insert(row.id).second) continue;
    auto* item = World::Instantiate(upgradeItemPrefab.Get(), scrollRect->content.Get());
    item->node().name = row.configName;
    item->node().SetActive(true);
    item->Init(this, row.id);
    listUpgradeItems.emplace_back(item);
  }
  // The recommended item is chosen and the cards filled in here, and the layout is rebuilt after
  // that, so that scrolling works with final positions.
  UpdateUi();
  Layout::Rebuild(scrollRect->node());
  for (const auto& item : listUpgradeItems)
    if (recommendItemData && item->itemId == recommendItemData->id) scrollRect->ScrollTo(item->node());
}

void UpgradeController::UpdateUi() {
  // Must come before the cards, which read the shared recommendItemData to place their badge.
  UpdateRecommendData();
  for (const auto& item : listUpgradeItems) item->UpdateUi();
}

void UpgradeController::CheckDeliveries() {
  // Claimed first, so that the redraw already shows the delivered level.
  UpgradePurchase::ClaimArrived(upgradeArgs.mapId);
  UpdateUi();
}

void UpgradeController::OnHideAnimation() {
  if (MapController* map = MapController::Instance()) {
    map->RemovePopupDataWithId(5);
    map->SortPopupData();
  }
  UIPopup::OnHideAnimation();
}

void UpgradeController::OnDestroy() {
  // The bar may be gone already when everything is torn down, and it is left alone if this screen
  // never changed it.
  if (isTopBarShown_ && TopBarManager::HasInstance()) TopBarManager::Instance().UpdateTopBarConfig();
  UIPopup::OnDestroy();
}

Upgrade_State UpgradeController::GetUpgradeStateEnum(const UpgradeData& currentData,
                                                     const UpgradeData& nextData) const {
  // The order matters: a locked item is Lock whatever was saved, and a running delivery wins over
  // Full. At the top level both rows are the same one, so their levels are equal and the result is
  // Full.
  if (!UpgradeUtils::IsUnlocked(upgradeArgs.mapId, currentData)) return Upgrade_State::Lock;
  UpgradeModel saved = DataManager::Get().GetDataUpgrade(upgradeArgs.mapId).GetModel(currentData.id);
  if (saved.claim_dv == 0 && saved.IsCountDown()) return Upgrade_State::Count_Down;
  return currentData.level == nextData.level ? Upgrade_State::Full : Upgrade_State::Available;
}

void UpgradeController::UpdateRecommendData() const {
  recommendItemData = UpgradeUtils::FindRecommendItem(upgradeArgs.mapId);
}

void UpgradeController::OnClickBtnUpgrade(UpgradeItem& item) {
  if (item.state != Upgrade_State::Available) return;
  const UpgradeData& next = *item.nextData;
  UpgradePurchase purchase(upgradeArgs.mapId, upgradeArgs.regionId, upgradeArgs.exchangeRate);
  auto tellShort = [&] {
    TipText::Create(&item.btnUpgrade->node(), TipDirection::Up, "Upgrade/not_enough");
  };
  int gems = purchase.GemPrice(next);
  // A negative gem price refuses the purchase, and the gems must suffice before coins are looked
  // at.
  if (gems < 0 || CurrencyManager::GetGem() < gems) return tellShort();
  // With a cost of 500 and 380 coins, 120 are missing and the player is asked first; with 500 or
  // more the purchase goes straight on.
  int missing = next.costCoin - CurrencyManager::GetCoin(upgradeArgs.regionId);
  if (missing <= 0) {
    if (purchase.Buy(next)) OnBought(next);
    return;
  }
  MessageBoxData box;
  box.title = "Upgrade/missing_title";
  box.message = "Upgrade/missing_content";
  box.msgI18n_params = {{"COIN", std::to_string(missing)}, {"GEM", std::to_string(gems)}};
  box.yesText = "OK";
  box.noText = "Cancel";
  // Runs after this method has returned, so the purchase is copied in. The row is only referred to
  // and must stay loaded until the player answers. Buy can still refuse then, and nothing is
  // celebrated.
  box.chooseYes = {this, [this, purchase, &next] {
                     if (purchase.Buy(next)) OnBought(next);
                   }};
  UIUtils::ShowMsgBox(box);
}

void UpgradeController::OnBought(const UpgradeData& level) {
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  UpdateUi();
  for (const auto& item : listUpgradeItems)
    if (item->itemId == level.id) item->PlayBought();
}
