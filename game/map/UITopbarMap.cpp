/*
 * Keeps the labels for coins, gems and hearts in step with the saved balances. UpdateUi writes the
 * numbers at once, while change events and CatchUp let them count up or down from what is shown.
 * Hearts have a repeating timer of their own, which stops itself when there is nothing left to
 * count.
 */
#include "game/map/UITopbarMap.h"

#include "engine/canvas/ScreenFile.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(UITopbarMap);

void UITopbarMap::OnEnable() {
  UpdateUi();
  EventManager::Subscribe(this, &UITopbarMap::OnGemChange);
  EventManager::Subscribe(this, &UITopbarMap::OnCoinChange);
  EventManager::Subscribe(this, &UITopbarMap::OnHeartChange);
  EventManager::Subscribe(this, &UITopbarMap::OnUnLimitHeart);
  EventManager::Subscribe(this, &UITopbarMap::OnMapChange);
}

void UITopbarMap::OnStart() {
  btnAddHeart->AddListener({this, &UITopbarMap::OnClickBtnAddHeart});
  btnAddGem->AddListener({this, &UITopbarMap::OnClickBtnAddGem});
  // A plus button is shown only if the screen it opens can be found.
  btnAddHeart->node().SetActive(ScreenFile::Find(UIConstants::UIBuyHeart));
  btnAddGem->node().SetActive(ScreenFile::Find(UIConstants::UIShop));
}

// A positive regionId is taken as it is, -2 asks for the newest region, and the rest, 0 included,
// follow the player.
int UITopbarMap::Region() const {
  if (regionId == -2) return GameUtils::GetNewestRegionId();
  return regionId > 0 ? regionId : GamePlay::Whereabouts::currentRegion;
}

void UITopbarMap::UpdateUi() {
  // A count still running would write over the numbers set below.
  countCoin_.Kill();
  countGem_.Kill();
  txtCoin->SetText(std::to_string(CurrencyManager::GetCoin(Region())));
  txtGem->SetText(std::to_string(CurrencyManager::GetGem()));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(Region()));
  CheckHearts();
}

void UITopbarMap::CatchUp() {
  // A running count shows a number in between, which CountTo would take for a change and start
  // over from.
  if (!countCoin_.IsAlive()) OnCoinChange({});
  if (!countGem_.IsAlive()) OnGemChange({});
  CheckHearts();
}

// Starts from the label's own text: with "150" shown and a balance of 200 it counts from 150 to
// 200, and with "200" shown it does nothing.
void UITopbarMap::CountTo(Text* label, int balance, Tween& count) {
  if (label->Shown() == std::to_string(balance)) return;
  count.Kill();
  count = UIUtils::OnPlayCountAnimation(std::atoi(label->Shown().c_str()), balance, 1, label);
}
void UITopbarMap::OnGemChange(GemChangeEvent) { CountTo(txtGem.Get(), CurrencyManager::GetGem(), countGem_); }
void UITopbarMap::OnCoinChange(CoinChangeEvent) {
  CountTo(txtCoin.Get(), CurrencyManager::GetCoin(Region()), countCoin_);
}

// The clock of the hearts runs only while one is missing, or while they are unlimited.
void UITopbarMap::CheckHearts() {
  // One running timer is enough, however many heart events arrive.
  if (heartTimer_.IsRunning()) return;
  if (HeartManager::IsFull() && !HeartManager::IsUnLimit()) return UpdateHeartUi();
  heartTimer_ = TimerExtensions::InvokeRepeatingSafe(this, {this, &UITopbarMap::UpdateHeartUi}, 0, 1);
}

void UITopbarMap::UpdateHeartUi() {
  // The next heart event, CatchUp or UpdateUi can start it again through CheckHearts.
  if (!ShowHearts()) heartTimer_.Stop();
}

void UITopbarMap::OnClickBtnAddHeart() { Popups::Open<BuyHeartController>(); }
void UITopbarMap::OnClickBtnAddGem() {
  UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
  GameAnalytics::TrackEvent("ClickBtnShopTopbar", {});
}
