/*
 * Drives one booster's button, both before a level and in its pause menu. isUsing is the choice
 * made now, isUsingBefore a booster already at work in the running level, and hasUnlimit a timed
 * free use that switches the booster on by itself. Each toggle is written to
 * GamePlayManager::boostData through BoostManager. A booster chosen during a pause is taken from
 * the stock only when the game continues.
 */
#include "game/level_screens/start/BoosterButton.h"

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBooster.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/monetisation/shop/BuyBoostController.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(BoosterButton);

using GamePlay::GamePlayManager;

// The manager is tested first, since there is none outside a level.
static bool IsInGame() { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }

static bool IsInUse(BoostType type) {
  const auto& boosts = GamePlayManager::boostData;
  switch (type) {
    case BoostType::NoBurnt:
      return boosts.noBurnt;
    case BoostType::InstantCook:
      return boosts.instantCook;
    case BoostType::FreezeCombo:
      return boosts.freezeCombo;
    case BoostType::InstantServe:
      return boosts.instantServe;
    // Every type without a case of its own counts as double income, here and in OnUseOrUnUse; a
    // new type needs its own case in both.
    default:
      return boosts.doubleIncome;
  }
}

// Writes the two flags of a booster together, so that an old unlimited mark never outlives a
// change of use.
void BoostManager::OnUseOrUnUse(BoostType type, bool isUse, bool isUnlimit) {
  auto& boosts = GamePlayManager::boostData;
  auto set = [&](bool& use, bool& unlimited) {
    use = isUse;
    unlimited = isUnlimit;
  };
  switch (type) {
    case BoostType::NoBurnt:
      return set(boosts.noBurnt, boosts.noBurntUnlimit);
    case BoostType::InstantCook:
      return set(boosts.instantCook, boosts.instantCookUnlimit);
    case BoostType::FreezeCombo:
      return set(boosts.freezeCombo, boosts.freezeComboUnlimit);
    case BoostType::InstantServe:
      return set(boosts.instantServe, boosts.instantServeUnlimit);
    default:
      return set(boosts.doubleIncome, boosts.doubleIncomeUnlimit);
  }
}

void BoosterButton::OnEnable() {
  isUsingBefore = IsInGame() && IsInUse(type);  // the recommendations ask for it at once
  Tween::Delay(this, 0.01f, {this, &BoosterButton::SetUp}).UseRealTime();
}

void BoosterButton::OnStart() {
  // A tap by the player checks the stock; the calls from the unlimited timer pass false and skip
  // that check.
  btnUse->AddListener({this, [this] { OnClickBtnUse(true); }});
  btnLock->AddListener({this, &BoosterButton::OnClickBtnLock});
  EventManager::Subscribe(this, &BoosterButton::OnBoostChange);
  EventManager::Subscribe(this, &BoosterButton::OnBoostUnlimitChange);
  EventManager::Subscribe(this, &BoosterButton::OnPauseContinue);
  EventManager::Subscribe(this, &BoosterButton::OnPauseQuit);
  EventManager::Subscribe(this, &BoosterButton::OnLevelGoalQuit);
}

void BoosterButton::OnDestroy() { unlimitTick_.Stop(); }

void BoosterButton::ShowQuantity() {
  int owned = CurrencyManager::GetBoosterQuantity(type);
  // With nothing left, a plus stands in place of the number, and a tap then opens the shop.
  txtQuantity->SetText(owned > 0 ? std::to_string(owned) : "+");
}

void BoosterButton::ShowUsing(bool isOn) {
  imgUse->node().SetActive(isOn);
  iconCheck->SetActive(isOn);
  quantityRoot->SetActive(!isOn && !hasUnlimit);
  skeleton->Play(isOn ? useAnimName : idleAnimName);
}

void BoosterButton::SetUp() {
  ShowQuantity();
  isUnlock = BoostManager::IsUnLock(type);
  unlimitRoot->SetActive(false);
  // Must come before the roots are set: running unlimited time turns isUnlock on, even for a
  // booster whose level has not been reached.
  CheckUnlimit();
  unlockRoot->SetActive(isUnlock);
  lockRoot->SetActive(!isUnlock);
  ShowUsing(isUsingBefore || isUsing);
}

void BoosterButton::CheckUnlimit() {
  if (CurrencyManager::GetBoosterUnlimit(type) < 1) {
    // Each new choice before a level starts from nothing.
    if (!IsInGame() && !isUsing) BoostManager::OnUseOrUnUse(type, false, false);
    return;
  }
  isUnlock = true;
  // Enabling the button again would otherwise leave two timers running.
  unlimitTick_.Stop();
  unlimitTick_ = TimerExtensions::InvokeRepeatingSafe(this, {this, &BoosterButton::UnlimitTick}, 0, 1);
}

void BoosterButton::UnlimitTick() {
  int seconds = CurrencyManager::GetBoosterUnlimit(type);
  // Time that ran out since the last tick ends the free use here.
  if (seconds < 1) return EndUnlimit();
  txtUnlimit->SetText(GameUtils::GetTimeStringFormat(seconds));
  unlimitRoot->SetActive(true);
  lockRoot->SetActive(false);
  unlockRoot->SetActive(true);
  // Cleared before the automatic use below, because OnClickBtnUse refuses a booster already at
  // work in the level. hasUnlimit is set first as well, since it is passed on as the unlimited
  // flag.
  isUsingBefore = false;
  hasUnlimit = true;
  if (!autoUsed) {
    if (isUsing)
      BoostManager::OnUseOrUnUse(type, true, true);  // chosen from the stock before; it is free now
    else
      OnClickBtnUse(false);
    // Set only after the use above, as OnClickBtnUse returns at once when it is true. From then on
    // the player cannot switch the free booster off.
    autoUsed = true;
  }
  quantityRoot->SetActive(false);
  iconCheck->SetActive(true);
}

void BoosterButton::EndUnlimit() {
  unlimitTick_.Stop();
  unlimitRoot->SetActive(false);
  // These have to be cleared before OnClickBtnUse below, which would otherwise return early and
  // leave the booster on.
  autoUsed = isUsingBefore = hasUnlimit = false;
  isUnlock = BoostManager::IsUnLock(type);
  unlockRoot->SetActive(isUnlock);
  lockRoot->SetActive(!isUnlock);
  if (isUsing) OnClickBtnUse(false);
  ShowUsing(false);
}

void BoosterButton::OnClickBtnUse(bool checkNumberBoost) {
  if (autoUsed || (IsInGame() && isUsingBefore)) return;
  // Switching off is always allowed; switching on by hand needs at least one in stock. With 0
  // owned, the tap leads to the shop instead.
  bool mayToggle = isUsing || !checkNumberBoost || CurrencyManager::GetBoosterQuantity(type) > 0;
  if (!mayToggle) return OpenBuyBoost();
  isUsing = !isUsing;
  BoostManager::OnUseOrUnUse(type, isUsing, hasUnlimit);
  ShowUsing(isUsing);
  AudioManager::Instance().PlayAudio(AudioConstant::Click_Boost);
}

void BoosterButton::OpenBuyBoost() {
  if (parent) {  // hints lie above every popup
    parent->HideHintText();
    parent->HideGoalHint();
  }
  Action<> useIt(this, [this] {
    // Stock is checked again, as the player may have bought nothing, and isUsing too, because a
    // second toggle would switch the booster off.
    if (!isUsing && CurrencyManager::GetBoosterQuantity(type) > 0) OnClickBtnUse(true);
  });
  Popups::Open<BuyBoostController>([this](auto& shop) { shop.Init(type); }, useIt);
}

void BoosterButton::OnClickBtnLock() {
  const BoostData* row = TableBooster::Get().GetBoostData(type);
  if (!row) return;
  Log::Info("OnClickBtnLock");
  Log::Info("Type: " + row->name + "--Unlock level: " + std::to_string(row->unlockAtLvl));
  if (parent) parent->CreateHintText(*this, *row);
  AudioManager::Instance().PlayAudio(AudioConstant::Click_Boost);
}

void BoosterButton::DropSelection() {
  // An automatic unlimited use stays on, because OnClickBtnUse ignores the call while autoUsed is
  // set.
  if (isUsing) OnClickBtnUse(true);
}

void BoosterButton::OnPauseContinue(GamePauseContinueEvent) {
  if (!isUsing || !IsInGame()) return;
  // Unlimited use costs nothing; otherwise one booster is charged now and not at the tap.
  if (!hasUnlimit) LevelCharge::TakeBooster(type);
  BoostManager::OnUseOrUnUse(type, true, hasUnlimit);
  isUsing = false;  // paid for: neither charged nor given back again
  isUsingBefore = true;
  if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->CheckUsingBoostIcon();
}
