/*
 * Keeps a stack of configurations and applies the last one to a single bar. The presets fill in a
 * TopBarConfig and pass it to ShowTopBarCustom, which sets the counters, settles the place beside
 * the level's own bar and then pushes the configuration. UpdateTopBarConfig pops it again and
 * shows the one beneath without a second push, so each preset shown needs one such call when its
 * screen closes. Hiding scales the bar to zero. Until Init has found the screen there is no
 * controller, and the methods that touch the bar return early.
 */
#include "game/ui/top_bar/TopBarManager.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

COMPONENT(TopBarManager);

// Can be called again: once it has succeeded it returns at once, and when the screen file is not
// found isInited stays false, so that a later call tries anew.
void TopBarManager::Init() {
  if (isInited) return;
  if (!ScreenFile::Find(UIConstants::UITopBar)) return Log::Error("topbarmap is NULL");
  Node* bar = ScreenFile::Create(UIConstants::UITopBar, &PopupManager::Instance().uiCanvas->node());
  // Anchored to both upper corners with the pivot on the top edge, the bar spans its parent's
  // width. The size delta then adds 0 to that width and makes the bar 50 high.
  bar->SetAnchors({0, 1}, {1, 1});
  bar->SetPivot({0.5f, 1});
  bar->SetAnchoredPosition({});
  bar->SetSizeDelta({0, 50});
  topBarController = bar->GetComponent<TopBarController>();
  isInited = true;
  // Needs topBarController to be set already, or it would return without hiding anything.
  HideTopBar();  // until a screen asks for it
}

// A level has a bar of its own there, which makes way. Gems alone find room below it: who may pay to go on
// sees what is still missing.
static void ShareWithLevelBar(TopBarController& bar) {
  Node* levelBar = TopBarManager::levelBar();
  // Counts the gem counter's siblings along with itself by their own active flags. Gems and one
  // more counter beside them give 2, and the bar then takes the level bar's place.
  auto shown = std::ranges::count_if(bar.gemRoot->parent()->children(), &Node::activeSelf);
  bool isBelow = levelBar && levelBar->IsActive() && shown == 1 && bar.gemRoot->activeSelf();
  constexpr float kBelowLevelBar = -112;
  // Written in both cases, so that an offset of -112 from an earlier screen goes back to 0.
  bar.node().SetAnchoredPosition({0, isBelow ? kBelowLevelBar : 0});
  if (levelBar) Foreground::Cover(*levelBar, !isBelow);
}

// Sets every root and button named here to on or off, so that nothing of these is left over from
// the screen before. Without a bar it returns before the push, and the stack stays as it was.
void TopBarManager::ShowTopBarCustom(const TopBarConfig& config, bool addToList) {
  if (!topBarController) return;
  TopBarController& bar = *topBarController;
  bar.node().SetActive(true);
  // Undoes the zero scale that HideTopBar leaves behind.
  bar.node().SetScale(1);
  bar.SetOrderInLayer(PopupManager::GetSortingLayer(1));
  bar.heartRoot->SetActive(config.showHeart);
  bar.coinRoot->SetActive(config.showCoin);
  bar.gemRoot->SetActive(config.showGem);
  bar.allBoostRoot->SetActive(config.showAllBoost);
  bar.cardRoot->SetActive(config.showCard);
  bar.cardDecoRoot->SetActive(config.showCardDeco);
  bar.rubyRoot->SetActive(config.showRuby);
  bar.stoneRoot->SetActive(config.showStone);
  bar.fishCardRoot->SetActive(config.showFishCard);
  bar.seashellRoot->SetActive(config.showSeashell);
  bar.SetRegionId(config.regionId);
  bar.btnAddGem->node().SetActive(config.showAddGem);
  bar.freeGemRoot->SetActive(config.showFreeGemRoot);
  bar.silverLoyaltyRoot->SetActive(config.showSilverLoyalty);
  bar.goldLoyaltyRoot->SetActive(config.showGoldLoyalty);
  bar.btnAddHeart->node().SetActive(config.showAddHeart);
  // Has to follow the switching above, because it counts which counters are active; earlier it
  // would judge by the previous screen.
  ShareWithLevelBar(bar);
  if (config.updateText) bar.UpdateUi();
  // Off first, since CheckShowAdsTopbar runs only for configurations that ask for the button.
  bar.btnAddCoin->node().SetActive(false);
  if (config.showAddCoin) CheckShowAdsTopbar();
  if (addToList) topBarConfigs.push_back(config);
}

// With A and then B on the stack, the first call drops B and shows A again, and the second drops A
// and hides the bar. On an empty stack it only hides.
void TopBarManager::UpdateTopBarConfig() {
  if (topBarConfigs.empty()) return HideTopBar();
  topBarConfigs.pop_back();
  // Works on a copy, so that the configuration stays valid even if the vector changes while it is
  // being shown. It is still on the stack, hence no push.
  if (!topBarConfigs.empty()) return ShowTopBarCustom(TopBarConfig(topBarConfigs.back()), false);
  HideTopBar();
  if (topBarController) topBarController->ResetRegionId();
}

void TopBarManager::HideTopBar() {
  if (!topBarController) return;
  // In a mini game, hiding also gives up the configuration in force. UpdateTopBarConfig calls this
  // only with an empty stack, so nothing is popped twice.
  if (Foreground::Has(Foreground::MiniGame) && !topBarConfigs.empty()) topBarConfigs.pop_back();
  ResetDefault();
  // It stays active, so that its numbers go on following the balances.
  topBarController->node().SetScale(0.f);
  // Lifts the cover that ShareWithLevelBar may have put on the level's bar.
  if (Node* bar = levelBar()) Foreground::Cover(*bar, false);
}

// Touches neither the scale nor the stack, so a hidden bar stays hidden. The region is reset
// before UpdateUi writes the numbers.
void TopBarManager::ResetDefault() {
  if (!topBarController) return;
  TopBarController& bar = *topBarController;
  bar.ResetRegionId();
  bar.SetOrderInLayer(1);
  for (const auto& root : {bar.heartRoot, bar.gemRoot, bar.coinRoot, bar.freeGemRoot}) root->SetActive(true);
  bar.btnAddGem->node().SetActive(true);
  for (const auto& root : {bar.allBoostRoot, bar.cardRoot, bar.rubyRoot, bar.stoneRoot, bar.fishCardRoot,
                           bar.seashellRoot, bar.cardDecoRoot})
    root->SetActive(false);
  bar.UpdateUi();
}

// Brings the bar back with whatever counters were last switched on; after HideTopBar those are the
// defaults. Nothing is pushed, so an UpdateTopBarConfig to match it would drop another screen's
// configuration.
void TopBarManager::ShowTopBar() {
  if (!topBarController) return;
  topBarController->node().SetActive(true);
  topBarController->node().SetScale(1);
}

void TopBarManager::ShowTouchBlock() {
  if (topBarController) topBarController->ShowTouchBlock();
}
void TopBarManager::HideTouchBlock() {
  if (topBarController) topBarController->HideTouchBlock();
}

// The conditions are tested at the time of the call, and the button does not follow later changes
// by itself. hasVideo answers false until it is replaced, which keeps the button off.
void TopBarManager::CheckShowAdsTopbar() {
  if (!topBarController) return;
  topBarController->btnAddCoin->node().SetActive(
      GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockFreeCoinTopBar) && hasVideo() &&
      GameUtils::HasInternet());
}

// In this and the following presets, fields that are not named take the defaults of TopBarConfig.
// Designated initializers must keep the order in which that struct declares its fields.
void TopBarManager::ShowTopBarHeart(bool showAddBtn) {
  ShowTopBarCustom({.showHeart = true, .showAddHeart = showAddBtn}, true);
}
void TopBarManager::ShowTopBarGemHeart() { ShowTopBarCustom({.showGem = true, .showHeart = true}, true); }

// With updateText false the labels are left as they are, because UpdateUi is not called.
void TopBarManager::ShowTopBarFull(bool showAddBtn, int regionId, bool updateText, bool showGoldLoyalty) {
  ShowTopBarCustom({.regionId = regionId,
                    .showGem = true,
                    .showCoin = true,
                    .showAddGem = showAddBtn,
                    .showAllBoost = true,
                    .showGoldLoyalty = showGoldLoyalty,
                    .updateText = updateText},
                   true);
}
// The second argument is ignored, and the region stays at the configuration's default.
void TopBarManager::ShowTopBarMiniGame(bool showAddBtn, int, bool updateText) {
  ShowTopBarCustom({.showGem = true,
                    .showAddGem = showAddBtn,
                    .showAllBoost = true,
                    .showRuby = true,
                    .showStone = true,
                    .updateText = updateText},
                   true);
}
void TopBarManager::ShowTopBarGemBoost(bool showAddBtn) {
  ShowTopBarCustom({.showGem = true, .showAddGem = showAddBtn, .showAllBoost = true}, true);
}
void TopBarManager::ShowTopBarSpinSilver() { ShowTopBarFull(false, -2, true); }
void TopBarManager::ShowTopBarSpinGold() { ShowTopBarFull(false, -2, true); }

void TopBarManager::ShowTopBarFashion(bool showAddBtn) {
  ShowTopBarCustom({.regionId = -1, .showGem = true, .showAddGem = showAddBtn, .showCard = true}, true);
}
void TopBarManager::ShowTopBarDeco() { ShowTopBarCustom({.showCardDeco = true}, true); }
void TopBarManager::ShowTopBarSilverLoyalty() { ShowTopBarCustom({.showSilverLoyalty = true}, true); }
void TopBarManager::ShowTopBarGoldLoyalty() { ShowTopBarCustom({.showGoldLoyalty = true}, true); }

// showAddBtn governs two buttons: the gem one follows it directly, while the coin one must also
// pass CheckShowAdsTopbar.
void TopBarManager::ShowTopBarCoinGem(bool showAddBtn, int regionId) {
  ShowTopBarCustom({.regionId = regionId,
                    .showGem = true,
                    .showCoin = true,
                    .showAddGem = showAddBtn,
                    .showAddCoin = showAddBtn},
                   true);
}
void TopBarManager::ShowTopBarGem(bool showAddBtn) {
  ShowTopBarCustom({.showGem = true, .showAddGem = showAddBtn}, true);
}
void TopBarManager::ShowTopBarShop() {
  ShowTopBarCustom({.showGem = true, .showSilverLoyalty = true, .showGoldLoyalty = true}, true);
}
void TopBarManager::ShowTopBarCoin(int regionId) {
  ShowTopBarCustom({.regionId = regionId, .showCoin = true}, true);
}
void TopBarManager::ShowTopBarCoinStar(int regionId) {
  ShowTopBarCustom({.regionId = regionId, .showCoin = true, .showCardDeco = true}, true);
}
void TopBarManager::ShowTopBarFullWithRuby(bool showAddBtn, int regionId, bool updateText) {
  ShowTopBarCustom({.regionId = regionId,
                    .showGem = true,
                    .showCoin = true,
                    .showAddGem = showAddBtn,
                    .showAllBoost = true,
                    .showRuby = true,
                    .updateText = updateText},
                   true);
}
void TopBarManager::ShowTopBarEventOcean(bool showAddBtn, bool updateText) {
  ShowTopBarCustom(
      {.showAddGem = showAddBtn, .showFishCard = true, .showSeashell = true, .updateText = updateText}, true);
}
void TopBarManager::ShowTopBarOceanIap(bool showAddBtn, bool updateText, bool showTopbarGoldLoyalty) {
  ShowTopBarCustom({.showGem = true,
                    .showAddGem = showAddBtn,
                    .showAllBoost = true,
                    .showFishCard = true,
                    .showSeashell = true,
                    .showGoldLoyalty = showTopbarGoldLoyalty,
                    .updateText = updateText},
                   true);
}
