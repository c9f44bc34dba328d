/*
 * Runs the upgrade screen of one restaurant, with a tab for machines, one for ingredients and a
 * detail panel for the selected item. UIUtils::OpenUpgrade gathers the arguments, and Init builds
 * the screen from them and starts a repeated check for deliveries. That check opens
 * UpgradeClaimController, whose events come back through OnUpgradeUpdateUi to redraw the items
 * concerned. `recommendItemData` is shared by the red dots, the tabs and the choice of the first
 * tab, so it is looked up again after each purchase.
 */
#include "game/progression/upgrades/UpgradeController.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/map/MapController.h"
#include "game/progression/upgrades/UpgradeClaimController.h"
#include "game/progression/upgrades/UpgradeDelivery.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/progression/upgrades/UpgradeType.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UpgradeController);

void UpgradeController::InitEvents() {
  upgradeMachineBtn->button->AddListener({this, &UpgradeController::OnClickBtnMachine});
  upgradeIngredientBtn->button->AddListener({this, &UpgradeController::OnClickBtnIngredient});
  EventManager::Subscribe(this, &UpgradeController::OnUpgradeUpdateUi);
}

void UpgradeController::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarCoinGem, true, -1);
}

void UpgradeController::Init(UpgradeArgs given) {
  upgradeArgs = std::move(given);
  upgradeItemPrefab->node().SetActive(false);
  upgradeRowPrefab->node().SetActive(false);
  // Without upgrade data the screen stays empty, and the check for deliveries is never started.
  if (!upgradeArgs.data) return;
  upgradeProgress->Init(upgradeArgs.data_progress, upgradeArgs.mapId);
  // Has to come before OpenTab, which is chosen by the recommendation it finds. No recommendation,
  // or one with tab 1, opens the machines; one with tab 0 opens the ingredients.
  ShowRecommended();
  OpenTab(!recommendItemData || recommendItemData->tab == 1);
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UpgradeController::CheckClaim}, 0, 1);
}

void UpgradeController::OnHideAnimation() {
  // The screen can be open without a map. If there is one, its entry for this popup is taken out
  // and the rest sorted again before the screen hides.
  if (MapController* map = MapController::Instance()) {
    map->RemovePopupDataWithId(AutoPopup::Upgrade);
    map->SortPopupData();
  }
  UIPopup::OnHideAnimation();
  ShowBlockTouch();
}

// --- tabs and items

void UpgradeController::OpenTab(bool isMachine) {
  upgradeMachineBtn->SetSelected(isMachine);
  upgradeIngredientBtn->SetSelected(!isMachine);
  machineTab->node().SetActive(isMachine);
  ingredientTab->node().SetActive(!isMachine);
  auto& tab = isMachine ? machineTab : ingredientTab;
  // Only the tab being opened is filled, so a tab's items can't be relied on before it has been
  // opened.
  tab->Init(upgradeArgs.mapId, upgradeArgs.data->data,
            isMachine ? UpgradeType::Machine : UpgradeType::Ingredient, this);
}

void UpgradeController::OnSelectItem(UpgradeItem& item) {
  (item.currentData->tab == 1 ? machineTab : ingredientTab)->DeselectOthers(item);
  upgradeDetail->Init(this, &item);
}

void UpgradeController::AutoSelectItem(int itemId) {
  if (!upgradeArgs.data) return;
  // The row of level 1 tells which tab the item is on; an item without such a row is left alone.
  const UpgradeData* row = upgradeArgs.data->FindLevel(itemId, 1);
  if (!row) return;
  // Fills the tab first, since FindItem below searches the items in it.
  OpenTab(row->tab == 1);
  auto& tab = row->tab == 1 ? machineTab : ingredientTab;
  UpgradeItem* item = tab->FindItem(itemId);
  if (!item) return;
  item->OnSelect();
  tab->scrollRect->ScrollTo(item->node());
  TutorialGetPosition::Mark(*item->unlockRoot, "upgrade_item_tut");
}

// Presses at most one button, the first active one in the order given, and does nothing if all are
// hidden.
static void PressFirst(std::initializer_list<Ref<Button>> buttons) {
  auto shown = std::ranges::find_if(buttons, [](const auto& button) { return button->node().IsActive(); });
  if (shown != buttons.end()) (*shown)->Press();
}

void UpgradeController::DoUpgradeItem() {
  PressFirst({upgradeDetail->btnUpgrade, upgradeDetail->btnUpgradeBig, upgradeDetail->btnUpgradeFree});
}

void UpgradeController::DoSpeedUp() {
  // The free button stands first, so it wins over the paid one if both are shown.
  PressFirst({upgradeDetail->btnSpeedUpFree, upgradeDetail->btnSpeedUp});
}

void UpgradeController::UpdateUiState(UpgradeItem* upgradeItem) {
  upgradeItem->Refresh();
  upgradeItem->OnSelect();
}

void UpgradeController::OnUpgradeSuccess(UpgradeItem* upgradeItem) {
  UpdateUiState(upgradeItem);
  upgradeItem->PlayBought();
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  // The purchase may have changed what is worth recommending, so the dots and both tabs are
  // brought up to date.
  ShowRecommended();
}

void UpgradeController::BeginPurchase() {
  // Kept so that OnPurchaseShown can tell the tap that bought from later ones. If the purchase
  // came from tap 7 and the last one is 9 by then, the player has tapped in the meantime.
  boughtBy_ = DoubleTap::Last();
  isBuying_ = true;
  ShowBlockTouch();
  TimerExtensions::InvokeSafe(this, {this, &UpgradeController::OnPurchaseShown}, 1.5);
}

void UpgradeController::OnPurchaseShown() {
  isBuying_ = false;
  // Undoes the block set in BeginPurchase; without it the screen would stay closed to touches.
  HideBlockTouch();
  // Who has tapped meanwhile hasn't seen that the same place now sells the delivery, or the next level.
  bool hasTapped = DoubleTap::Last().number != boughtBy_.number;
  // If something else has come in front, the tap was not necessarily meant for this screen, and no
  // price is shown.
  if (hasTapped && Foreground::IsInFront(*this)) DoubleTap::ShowPrice(boughtBy_.at);
}

void UpgradeController::OnUpgradeUpdateUi(UpgradeUpdateUiEvent event) {
  auto& tab = event.upgradeType == UpgradeType::Machine ? machineTab : ingredientTab;
  UpgradeItem* item = tab->FindItem(event.id);
  // UpgradeClaimController also reports the items in a row's `targetIds`, so an id without an item
  // in the tab is nothing unusual.
  if (!item) return;
  // What is on the other tab does not push aside what the player looks at.
  if (tab->node().activeSelf())
    UpdateUiState(item);
  else
    item->Refresh();
}

// --- recommendation

void UpgradeController::UpdateRecommendData() const {
  recommendItemData = UpgradeUtils::FindRecommendItem(upgradeArgs.mapId);
}

void UpgradeController::ShowRecommended() {
  UpdateRecommendData();
  // At most one of the two dots is lit, and without a recommendation both go out.
  upgradeMachineBtn->redDot->SetActive(recommendItemData && recommendItemData->tab == 1);
  upgradeIngredientBtn->redDot->SetActive(recommendItemData && recommendItemData->tab == 0);
  machineTab->UpdateRecommend();
  ingredientTab->UpdateRecommend();
}

Upgrade_State UpgradeController::GetUpgradeStateEnum(const UpgradeData& currentData,
                                                     const UpgradeData& nextData) const {
  // The order decides: a locked item is Lock whatever else is saved, and a running delivery comes
  // before the comparison of levels. After that, current level 3 with next level 3 is Full, and
  // with next level 4 Available.
  if (!UpgradeUtils::IsUnlocked(upgradeArgs.mapId, currentData)) return Upgrade_State::Lock;
  UpgradeModel saved = DataManager::Get().GetDataUpgrade(upgradeArgs.mapId).GetModel(currentData.id);
  if (saved.claim_dv == 0 && saved.IsCountDown()) return Upgrade_State::Count_Down;
  return currentData.level == nextData.level ? Upgrade_State::Full : Upgrade_State::Available;
}

std::shared_ptr<const Atlas> UpgradeController::GetAtlas() {
  return GamePlay::ResourceManager::Instance().upgradeGamePlay;
}
SpritePtr UpgradeController::GetSprite(const std::string& name) {
  return GamePlay::ResourceManager::Instance().GetSpriteUpgrade(name);
}

// --- claims

void UpgradeController::CheckClaim() {
  if (dontShowClaimPopup) return;
  // As in UpgradeClaimController, the clock is followed before the list is asked for.
  UpgradeDelivery::FollowClock(upgradeArgs.mapId);
  std::string prefix;
  // If there is no answer, the earlier list is kept.
  listNotClaimDatas =
      UpgradeUtils::GetListItemsNeedClaim(upgradeArgs.mapId, prefix).value_or(listNotClaimDatas);
  // Nothing is lost by returning here: the check is repeated, so deliveries wait until this screen
  // is in front again and no claim popup is open.
  if (listNotClaimDatas.empty() || claimPopupOpening || !Foreground::IsInFront(*this)) return;
  // Set before the popup opens, so a later check can't open a second one; `onFinish` clears it.
  claimPopupOpening = true;
  // UpgradeClaimController calls this when no rows are left. Both tabs are refreshed, because the
  // deliveries may have belonged to either.
  Action<> onFinish{this, [this] {
                      claimPopupOpening = false;
                      machineTab->Refresh();
                      ingredientTab->Refresh();
                    }};
  Popups::Open<UpgradeClaimController>([&](auto& claim) {
    claim.Init(std::move(listNotClaimDatas), onFinish, upgradeArgs.mapId, GetAtlas(), prefix);
  });
  // The language leaves open what a moved-from vector holds, so it is emptied explicitly before
  // the next check reads it.
  listNotClaimDatas.clear();
}

void UIUtils::OpenUpgrade(int hotelId, Action<> onHide) {
  UpgradeController::UpgradeArgs arguments;
  arguments.mapId = hotelId;
  arguments.regionId = RestDataManager::GetRegionIdByMapId(hotelId);
  arguments.data = UpgradeManager::GetUpgradeDatas(hotelId);
  // A restaurant without upgrade data still opens the screen, with the exchange rate and progress
  // left at their defaults; Init then stops early.
  if (arguments.data) {
    arguments.exchangeRate = arguments.data->exchangeRate;
    arguments.data_progress = arguments.data->data_progress;
  }
  Popups::Open<UpgradeController>([&](auto& screen) { screen.Init(std::move(arguments)); },
                                  std::move(onHide));
}
