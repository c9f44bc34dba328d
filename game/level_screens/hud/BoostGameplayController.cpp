/*
 * Runs the booster buttons of a level: which are shown, how many are owned and what a tap does. A
 * tap passes CanUse, puts the booster to work and has LevelCharge take it. The countdown of a
 * pudding is not started by the tap itself but by onUsingPudding, so it also follows puddings that
 * come from elsewhere. Its tween belongs to one group, through which the level's pause signals
 * stop and resume it.
 */
#include "game/level_screens/hud/BoostGameplayController.h"

#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/gameplay/TweenId.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(BoostGameplayController);

using GamePlay::GamePlayManager;

void BoostGameplayController::OnEnable() {
  // Asked at each enabling, so that a booster unlocked since then gets its button.
  btnPudding->node().SetActive(BoostManager::IsUnLock(BoostType::Pudding));
  btnCupcake->node().SetActive(BoostManager::IsUnLock(BoostType::Cupcake));
  btnGroceries->node().SetActive(BoostManager::IsUnLock(BoostType::Groceries));
  InitData();
}
void BoostGameplayController::OnDisable() { OnResetLevel(); }

void BoostGameplayController::OnStart() {
  EventManager::Subscribe(this, &BoostGameplayController::OnBoostChange);
  GamePlayManager::onUsingPudding.Add({this, &BoostGameplayController::OnUsingPudding});
  GamePlayManager::onGamePause.Add({this, &BoostGameplayController::OnPause});
  GamePlayManager::onUnPause.Add({this, &BoostGameplayController::OnUnPause});
  btnPudding->AddListener({this, &BoostGameplayController::OnClickBtnPudding});
  btnCupcake->AddListener({this, &BoostGameplayController::OnClickBtnCupcake});
  btnGroceries->AddListener({this, &BoostGameplayController::OnClickBtnGroceries});
}

void BoostGameplayController::InitData() {
  auto show = [](Text& label, BoostType type) {
    int owned = CurrencyManager::GetBoosterQuantity(type);
    // 0 becomes "+", as a tap then leads to buying; 57 stays "57", and 100 becomes "99+".
    label.SetText(owned < 1 ? "+" : owned > 99 ? "99+" : std::to_string(owned));
  };
  show(*txtNumPudding, BoostType::Pudding);
  show(*txtNumCupcake, BoostType::Cupcake);
  show(*txtNumGroceries, BoostType::Groceries);
}

bool BoostGameplayController::CanUse(BoostType type) {
  // Comes before the look at the stock, so that no buying popup opens once the level has its
  // result or while touches are held back.
  if (GamePlayManager::hasGameResult || GamePlayManager::isPreventTouch ||
      !GamePlayManager::Instance()->inGame)
    return false;
  // More than a question: with none owned, asking opens the popup to buy one and the answer is no.
  if (CurrencyManager::GetBoosterQuantity(type) >= 1) return true;
  GamePlay::APIManager::OpenPopupBuyBoost(type);
  return false;
}

void BoostGameplayController::OnClickBtnPudding() {
  // CanUse is asked first, so with none owned the buying popup opens even while a pudding is
  // active.
  if (!CanUse(BoostType::Pudding) || GamePlayManager::isPuddingActive) return;
  // Set before UsingPudding is called, since UISecondChance may have left it false.
  GamePlayManager::showAnimPudding = true;
  GamePlayManager::Instance()->UsingPudding();
  UiTopbarGameplay::Instance()->UsingPudding();
  LevelCharge::TakeBooster(BoostType::Pudding, "GAMEPLAY");
  AudioManager::Instance().PlayAudio(AudioConstant::Using_Boost_Gp);
  GameSupport::CountUsingPudding();
}

void BoostGameplayController::OnClickBtnCupcake() {
  if (!CanUse(BoostType::Cupcake) || GamePlayManager::isPuddingActive) return;
  // The cupcake goes to the one guest picked by GetCusMinTimeOrder. If there is none, no cupcake
  // is taken.
  if (CustomerController* customer = CustomerManager::Instance()->GetCusMinTimeOrder()) {
    customer->bubble->OnUsingCupcake(true);
    LevelCharge::TakeBooster(BoostType::Cupcake, "GAMEPLAY");
  }
  AudioManager::Instance().PlayAudio(AudioConstant::Using_Boost_Gp);
  GameSupport::CountUsingCupcake();
}

void BoostGameplayController::OnClickBtnGroceries() {
  if (!CanUse(BoostType::Groceries)) return;
  // A list of its own, so that the loop below is not disturbed if the manager's list changes while
  // guests are served.
  std::vector<CustomerController*> waiting = CustomerManager::Instance()->GetListCusOrder();
  // One booster serves all who wait, be it 1 guest or 4; with nobody waiting none is taken.
  if (!waiting.empty()) LevelCharge::TakeBooster(BoostType::Groceries, "GAMEPLAY");
  for (CustomerController* customer : waiting) customer->OnUsingGroceries();
  AudioManager::Instance().PlayAudio(AudioConstant::Using_Boost_Gp);
  GameSupport::CountUsingGroceries();
}

void BoostGameplayController::OnUsingPudding() {
  // A second chance can start a pudding while one still runs. Left alive, the old countdown would
  // end first and hide the new one through OnResetLevel.
  Tween::KillGroup(TWEEN_ID::USING_PUDDING);
  bgUsingPudding->node().SetActive(true);
  iconUsingPudding->SetActive(true);
  bgUsingPudding->SetFill(1);
  // The picture empties evenly: with a pudding of 10 s, half of it is left after 5. It runs in
  // real time, so that a pause reaches it only through the group.
  Tween running =
      Tween::Fill(bgUsingPudding.Get(), 0, static_cast<float>(TableGlobal::Get().pauseTimePudding))
          .SetEase(Ease::Linear)
          .UseRealTime()
          .SetGroup(TWEEN_ID::USING_PUDDING)
          .OnComplete({this, &BoostGameplayController::OnResetLevel});
  // While a lesson holds the clock, the countdown waits at full until its group is played again.
  if (GamePlay::TutorialController::pauseTopBarTime) running.Pause();
}
void BoostGameplayController::OnPause() { Tween::PauseGroup(TWEEN_ID::USING_PUDDING); }
void BoostGameplayController::OnUnPause() { Tween::PlayGroup(TWEEN_ID::USING_PUDDING); }
void BoostGameplayController::OnResetLevel() {
  // Also called when the countdown has ended by itself and when this component is disabled; in the
  // latter case the picture may already be gone, hence the checks below.
  Tween::KillGroup(TWEEN_ID::USING_PUDDING);
  if (bgUsingPudding) bgUsingPudding->node().SetActive(false);
  if (iconUsingPudding) iconUsingPudding->SetActive(false);
}
