/*
 * Shows balances and hearts on the top bar, as a view of what the managers hold. WriteNumber sets
 * a label at once, while CountTo lets it run from the shown number to the new one; both use
 * counts_, which keeps the running count of a label so that the next write can stop it. Events
 * lead to CountTo while the bar is enabled, and a timer refreshes the hearts while a time is
 * running. HoldBack and the two setters can make a label differ from the balance until the next
 * update.
 */
#include "game/ui/top_bar/TopBarController.h"

#include <algorithm>
#include <cstdlib>

#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataOcean.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/RewardType.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(TopBarController);

void TopBarController::OnCreate() { canvasComponent = node().GetOrAddComponent<Canvas>(); }

void TopBarController::OnEnable() {
  // No event reached the bar while it was disabled, so everything is read anew before it listens
  // again.
  UpdateUi();
  EventManager::Subscribe(this, &TopBarController::OnGemChange);
  EventManager::Subscribe(this, &TopBarController::OnCoinChange);
  EventManager::Subscribe(this, &TopBarController::OnHeartChange);
  EventManager::Subscribe(this, &TopBarController::OnUnLimitHeart);
  EventManager::Subscribe(this, &TopBarController::OnMapChange);
  EventManager::Subscribe(this, &TopBarController::OnFashionCardChange);
  EventManager::Subscribe(this, &TopBarController::OnCardDecoChange);
  EventManager::Subscribe(this, &TopBarController::OnRubyChange);
  EventManager::Subscribe(this, &TopBarController::OnStoneChange);
  EventManager::Subscribe(this, &TopBarController::OnFishCardChange);
  EventManager::Subscribe(this, &TopBarController::OnSeashellChange);
  EventManager::Subscribe(this, &TopBarController::OnLoyaltyCardChange);
  EventManager::Subscribe(this, &TopBarController::OnLoyaltyCardFakeChange);
}

void TopBarController::OnDisable() {
  // A stopped timer lets UpdateHeartUiLoop start a new one when the bar is enabled again. The
  // region goes back to the current one, so the choice of one screen does not last into the next.
  // Each subscription made in OnEnable has its counterpart here.
  heartTimer_.Stop();
  regionId = -1;
  EventManager::Unsubscribe(this, &TopBarController::OnGemChange);
  EventManager::Unsubscribe(this, &TopBarController::OnCoinChange);
  EventManager::Unsubscribe(this, &TopBarController::OnHeartChange);
  EventManager::Unsubscribe(this, &TopBarController::OnUnLimitHeart);
  EventManager::Unsubscribe(this, &TopBarController::OnMapChange);
  EventManager::Unsubscribe(this, &TopBarController::OnFashionCardChange);
  EventManager::Unsubscribe(this, &TopBarController::OnCardDecoChange);
  EventManager::Unsubscribe(this, &TopBarController::OnRubyChange);
  EventManager::Unsubscribe(this, &TopBarController::OnStoneChange);
  EventManager::Unsubscribe(this, &TopBarController::OnFishCardChange);
  EventManager::Unsubscribe(this, &TopBarController::OnSeashellChange);
  EventManager::Unsubscribe(this, &TopBarController::OnLoyaltyCardChange);
  EventManager::Unsubscribe(this, &TopBarController::OnLoyaltyCardFakeChange);
}

void TopBarController::OnStart() {
  // The offer's root and button and the settings button are optional, the other buttons are not.
  if (buy2Get1Root) buy2Get1Root->SetActive(false);
  btnAddGem->AddListener({this, &TopBarController::OnClickBtnAddGem});
  if (btnAddGemBuy2Get1) btnAddGemBuy2Get1->AddListener({this, &TopBarController::OnClickBtnAddGem});
  btnAddHeart->AddListener({this, &TopBarController::OnClickBtnAddHeart});
  btnAddCoin->AddListener({this, &TopBarController::OnClickBtnAddCoin});
  if (btnSetting) btnSetting->AddListener({this, &TopBarController::OnClickBtnSetting});
}

// Turns the special values into a real region: 0 and -1 follow the player, -2 is the newest, and 5
// stays 5. Coin balance, coin icon and HoldBack all go through this, so they agree.
int TopBarController::GetRegionId() const {
  if (regionId == -1 || regionId == 0) return GamePlay::Whereabouts::currentRegion;
  return regionId == -2 ? GameUtils::GetNewestRegionId() : regionId;
}

void TopBarController::SetOrderInLayer(int orderInLayer) {
  canvasComponent->SetSorting(SortingLayer::UILayer, orderInLayer);
}

void TopBarController::WriteNumber(const Ref<Text>& label, int number) {
  // A count still running would overwrite the number on its next step. The key is looked up with
  // count first, because the brackets alone would add an entry for a label that has never counted.
  if (Tween* running = counts_.count(label.Get()) ? &counts_[label.Get()] : nullptr) running->Kill();
  label->SetText(std::to_string(number));
}

// Writes without counting, which also ends the counts under way. The hearts need the timer only
// while an unlimited time or the wait for the next heart runs down.
void TopBarController::UpdateUi() {
  WriteNumber(txtCoin, CurrencyManager::GetCoin(GetRegionId()));
  WriteNumber(txtGem, CurrencyManager::GetGem());
  WriteNumber(txtCard, CurrencyManager::GetFashionCard());
  WriteNumber(txtCardDeco, CurrencyManager::GetCardDeco());
  WriteNumber(txtRuby, DataMiniGame::GetNumRuby());
  WriteNumber(txtStone, DataMiniGame::GetNumStone());
  WriteNumber(txtFishCard, DataOcean::GetNumFishCard());
  WriteNumber(txtSeashell, DataOcean::GetNumSeashell());
  WriteNumber(txtNumSilverLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::SilverLoyaltyCard));
  WriteNumber(txtNumGoldLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::GoldLoyaltyCard));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(GetRegionId()));
  if (HeartManager::IsUnLimit() || !HeartManager::IsFull())
    UpdateHeartUiLoop();
  else
    UpdateHeartUi();
}

// --- hearts

void TopBarController::UpdateHeartUi() {
  // Full hearts have nothing to count down, so the timer ends itself here; OnHeartChange starts it
  // again when one is spent.
  if (!ShowHearts()) heartTimer_.Stop();
}

void TopBarController::UpdateHeartUiLoop() {
  // A second timer would replace the handle of the first, which could then no longer be stopped. A
  // hidden bar starts none, since OnEnable takes care of that.
  if (heartTimer_.IsRunning() || !node().IsActive()) return;
  heartTimer_ = TimerExtensions::InvokeRepeatingSafe(this, {this, &TopBarController::UpdateHeartUi}, 0, 1);
}

void TopBarController::OnHeartChange(const HeartChangeEvent&) {
  // The running timer shows the change on its next round.
  if (heartTimer_.IsRunning()) return;
  if (HeartManager::IsUnLimit() || !HeartManager::IsFull())
    UpdateHeartUiLoop();
  else
    UpdateHeartUi();
}

void TopBarController::OnUnLimitHeart(const UnLimitHeartEvent&) {
  // Full hearts without an unlimited time need no timer, and this event then leaves the display as
  // it is.
  if (HeartManager::IsUnLimit() || !HeartManager::IsFull()) UpdateHeartUiLoop();
}

// --- numbers

void TopBarController::CountTo(const Ref<Text>& label, int balance) {
  // Starts from what the label shows, not from the last balance: if it has reached 40 on its way
  // to 100 and the balance becomes 120, it goes on from 40 to 120. A label without a number reads
  // as 0.
  int shown = std::atoi(label->Shown().c_str());
  if (shown == balance) return WriteNumber(label, balance);  // it may be counting past it
  // A reference into the map, so the new count takes the old one's place and WriteNumber can find
  // it.
  Tween& running = counts_[label.Get()];
  running.Kill();
  running = UIUtils::OnPlayCountAnimation(shown, balance, 1, label.Get());
}

void TopBarController::OnGemChange(const GemChangeEvent&) { CountTo(txtGem, CurrencyManager::GetGem()); }
void TopBarController::OnCoinChange(const CoinChangeEvent&) {
  CountTo(txtCoin, CurrencyManager::GetCoin(GetRegionId()));
}
// Another map can mean another region, so the coin icon has to change along with the number, which
// CountTo would not do.
void TopBarController::OnMapChange(const OnMapChangeEvent&) { UpdateUi(); }
void TopBarController::OnFashionCardChange(const FashionCardChangeEvent&) {
  CountTo(txtCard, CurrencyManager::GetFashionCard());
}
void TopBarController::OnCardDecoChange(const CardDecoChangeEvent&) {
  CountTo(txtCardDeco, CurrencyManager::GetCardDeco());
}
void TopBarController::OnRubyChange(const RubyChangeEvent&) { CountTo(txtRuby, DataMiniGame::GetNumRuby()); }
void TopBarController::OnStoneChange(const StoneChangeEvent&) {
  CountTo(txtStone, DataMiniGame::GetNumStone());
}
void TopBarController::OnFishCardChange(const EventOcean::FishCardChangeEvent&) {
  CountTo(txtFishCard, DataOcean::GetNumFishCard());
}
void TopBarController::OnSeashellChange(const EventOcean::SeashellChangeEvent&) {
  CountTo(txtSeashell, DataOcean::GetNumSeashell());
}
void TopBarController::OnLoyaltyCardChange(const LoyaltyCardChangeEvent&) {
  CountTo(txtNumSilverLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::SilverLoyaltyCard));
  CountTo(txtNumGoldLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::GoldLoyaltyCard));
}
// Counts to the balance less the event's number without touching the balance: 5 cards and a change
// of 2 show 3. Only the wheel's own kind of card moves, and the next LoyaltyCardChangeEvent counts
// to the real balance again.
void TopBarController::OnLoyaltyCardFakeChange(const LoyaltyCardFakeChangeEvent& event) {
  if (event.spinType == SpinWheelType::Silver)
    CountTo(txtNumSilverLoyalty,
            CurrencyManager::GetLoyaltyCard(RewardType::SilverLoyaltyCard) - event.numCardChange);
  if (event.spinType == SpinWheelType::Gold)
    CountTo(txtNumGoldLoyalty,
            CurrencyManager::GetLoyaltyCard(RewardType::GoldLoyaltyCard) - event.numCardChange);
}

// The number given here need not be the balance; the next change event counts on from it.
void TopBarController::SetNumCardDeco(int numCard) { WriteNumber(txtCardDeco, numCard); }
void TopBarController::SetGemOnTopBar(int gemNum) { WriteNumber(txtGem, gemNum); }

void TopBarController::HoldBack(const GameRewardItem& reward) {
  // Coins of a region that is not on the bar are not part of the number shown.
  if (reward.type == RewardType::Coin && reward.CoinRegion() != GetRegionId()) return;
  // The pairs refer to the label members rather than copying them. A kind that is not in this
  // table, such as hearts, is not held back.
  const std::pair<RewardType, const Ref<Text>&> counters[] = {
      {RewardType::Coin, txtCoin},
      {RewardType::Gem, txtGem},
      {RewardType::RUBY, txtRuby},
      {RewardType::MINI_GAME_STONE, txtStone},
      {RewardType::FISH_CARD, txtFishCard},
      {RewardType::SEASHELL, txtSeashell},
      {RewardType::SilverLoyaltyCard, txtNumSilverLoyalty},
      {RewardType::GoldLoyaltyCard, txtNumGoldLoyalty},
  };
  // Takes the amount from the shown text, so two rewards of one kind add up: 100 with 20 and 30
  // held back becomes 80, then 50. It stops at 0 if less is shown than the reward holds.
  for (const auto& [type, label] : counters)
    if (type == reward.type)
      WriteNumber(label, std::max(0, std::atoi(label->Shown().c_str()) - reward.number));
}

void TopBarController::Zoom(const Ref<Image>& icon, Tween& pulse) {
  // The former pulse ends first, so that two do not scale the same icon. The caller owns the
  // handle and has to pass the same one for the same icon.
  pulse.Kill();
  Node* node = &icon->node();
  pulse = Bounce(node);
}

// --- buttons

void TopBarController::OnClickBtnAddGem() {
  // The shop is opened through a hook, while the other buttons open their popups directly.
  openShop();
  GameAnalytics::TrackEvent("ClickBtnShopTopbar");
}
void TopBarController::OnClickBtnAddHeart() { PopupManager::Instance().OpenPopup(UIConstants::UIBuyHeart); }
void TopBarController::OnClickBtnAddCoin() { PopupManager::Instance().OpenPopup(UIConstants::UIFreeCoin); }
void TopBarController::OnClickBtnSetting() { PopupManager::Instance().OpenPopup(UIConstants::UISetting); }
