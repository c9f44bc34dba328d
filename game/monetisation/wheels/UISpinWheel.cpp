/*
 * Runs the silver and the gold loyalty wheel with one class, told apart by spinType. A tap on
 * either spin button checks that the turn is allowed, draws a slice and passes slice and price to
 * PrizeWheel, which saves them and turns. The cards leave, or the free turn is used up, only in
 * Charge, which OwedTurn::Settle calls once the wheel has stopped, or later on the map with no
 * wheel open.
 */
#include "game/monetisation/wheels/UISpinWheel.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableWheels.h"
#include "game/map/TutorialMapManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UISpinWheel);

static constexpr const char* kFreeTurn = "fr_spin";  // 1 once it was used
static constexpr int kTurns = 3;

const char* UISpinWheel::NameOf(SpinWheelType type) {
  return type == SpinWheelType::Gold ? "Gold" : "Silver";
}
static RewardType CardOf(SpinWheelType type) {
  return type == SpinWheelType::Gold ? RewardType::GoldLoyaltyCard : RewardType::SilverLoyaltyCard;
}

const LoyaltySpinData& UISpinWheel::Rules(SpinWheelType type) {
  const TableLoyalty& table = TableLoyalty::Get();
  return type == SpinWheelType::Gold ? table.gold : table.silver;
}
int UISpinWheel::Cards(SpinWheelType type) { return CurrencyManager::GetLoyaltyCard(CardOf(type)); }
// Compares cards with the price alone; the free silver turn and the purchase that gold asks for
// are checked elsewhere.
bool UISpinWheel::CanSpin(SpinWheelType type) { return Cards(type) >= Rules(type).price_spin; }

void UISpinWheel::Open(SpinWheelType type) {
  PopupManager::Instance().OpenPopup(type == SpinWheelType::Gold ? UIConstants::UISpinWheelGold
                                                                 : UIConstants::UISpinWheelSilver);
}

void UISpinWheel::InitEvents() {
  btnSpin->AddListener({this, &UISpinWheel::OnClickBtnSpin});
  btnSpinFree->AddListener({this, &UISpinWheel::OnClickBtnFree});
  btnInfo->AddListener({this, &UISpinWheel::OnClickBtnInfo});
}

void UISpinWheel::OnShow() {
  UIPopup::OnShow();
  std::vector<std::vector<GameRewardItem>> prizes;
  for (const LoyaltySpinRewardData& slot : Rules(spinType).spin_datas) prizes.push_back(slot.rewards);
  prizeWheel->SetPrizes(std::move(prizes));
  txtPrice->SetText(std::to_string(Rules(spinType).price_spin));
  txtGemRequire->SetText(std::to_string(TableGlobal::Get().numGemToAddSilverLoyalty));
  ShowButtons(true);
  ShowCards();
}

void UISpinWheel::ShowCards() {
  ShowsTopBar::On(node(), spinType == SpinWheelType::Gold ? &TopBarManager::ShowTopBarGoldLoyalty
                                                          : &TopBarManager::ShowTopBarSilverLoyalty);
}

// At rest either the paid or the free button shows; during a turn all four are hidden, close
// included.
void UISpinWheel::ShowButtons(bool isResting) {
  bool isFree = spinType == SpinWheelType::Silver && DataManager::Get().common.GetInt(kFreeTurn, 0) == 0;
  btnSpin->node().SetActive(isResting && !isFree);
  btnSpinFree->node().SetActive(isResting && isFree);
  btnInfo->node().SetActive(isResting);
  btnClose->node().SetActive(isResting);
}

// ratio is the highest number of a slice, so the values have to rise to 100: with 50, 80 and 100,
// a draw of 51 gives slice 1. A result of -1 tells the callers to start no turn.
int UISpinWheel::Draw() const {
  std::vector<int> bounds;
  for (const LoyaltySpinRewardData& slot : Rules(spinType).spin_datas) bounds.push_back(slot.ratio);
  int slot = PrizeWheel::IndexOf(bounds, Random::Range(1, 101));
  if (slot < 0) Log::Error("the loyalty wheel's table does not end at 100");
  return slot;
}

// --- turning

bool UISpinWheel::Refuse(const char* term) {
  TipText::Create(&btnSpin->node(), TipDirection::Up, term);
  return false;
}

void UISpinWheel::OnClickBtnSpin() {
  if (prizeWheel->isSpining()) return;
  bool isGold = spinType == SpinWheelType::Gold;
  // Asking for at least one card also refuses a player without cards when the table's price is 0.
  if (Cards(spinType) < 1 || !CanSpin(spinType))
    return void(Refuse(isGold ? "txt_not_enough_gold_card" : "txt_not_enough_silver_card"));
  // Gold cards may come as a gift, but the wheel is for those who have bought something.
  if (isGold && DataManager::Get().currency.TotalBuyIAP() < 1) return void(Refuse("Spin/gold_first"));
  int slot = Draw(), price = Rules(spinType).price_spin;
  if (slot < 0) return;
  // Announces the price at the start, while the saved cards stay untouched until Charge.
  EventManager::Fire(LoyaltyCardFakeChangeEvent{price, spinType});
  GameAnalytics::TrackEvent(std::string("Spin") + NameOf(spinType));
  Turn(slot, price);
}

void UISpinWheel::OnClickBtnFree() {
  DataCommon& saved = DataManager::Get().common;
  // A turn under way or a used free turn gives -1 without drawing. The flag is set only when the
  // turn is settled, so isSpining is what bars a second tap until then.
  int slot = prizeWheel->isSpining() || saved.GetInt(kFreeTurn, 0) != 0 ? -1 : Draw();
  if (slot < 0) return;
  GameAnalytics::TrackEvent(std::string("Spin") + NameOf(spinType) + "Free");
  Turn(slot, 0);
}

// A price of 0 stands for the free turn and marks it as used. Paid or free, the turn counts for
// the team quest.
void UISpinWheel::Charge(SpinWheelType type, int price) {
  if (price > 0)
    CurrencyManager::MinusLoyaltyCard(CardOf(type), price, {{"spin_type", NameOf(type)}}, true);
  else
    DataManager::Get().common.SetInt(kFreeTurn, 1);
  Social::TeamQuestManager::CountSpinWheel(type);
}

void UISpinWheel::Turn(int slot, int price) {
  Action<> stopped(this, [this] {
    ShowsTopBar::On(node(), spinType == SpinWheelType::Gold ? &TopBarManager::ShowTopBarSpinGold
                                                            : &TopBarManager::ShowTopBarSpinSilver);
  });
  Action<> collected(this, [this] {
    // Charge has run by now, so after the free turn the paid button takes its place.
    ShowButtons(true);
    ShowCards();
    if (std::exchange(cacheTutInfor, false)) TutorialMapManager::Instance().CheckCustomTut("spin_info");
  });
  ShowButtons(false);
  PaidWheel wheel = spinType == SpinWheelType::Gold ? PaidWheel::Gold : PaidWheel::Silver;
  // The prize is left empty here; PrizeWheel::Turn fills it in from the slice.
  prizeWheel->Turn(slot, kTurns, {wheel, price}, stopped, collected);
}

void UISpinWheel::OnClickBtnInfo() {
  if (!prizeWheel->isSpining()) uiInfor->Open();
}

void UISpinWheel::OnClickBtnClose() {
  if (!prizeWheel->isSpining()) UIPopup::OnClickBtnClose();
}
