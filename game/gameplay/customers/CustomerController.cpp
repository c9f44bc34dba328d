/*
 * Takes a customer through one visit: it walks to a place at the counter, opens its bubble, is
 * served or runs out of patience, and walks out to be used again. SetUpCus starts the visit and
 * arrival at the counter calls ShowOrder. SetStatusServeDone, OnUsingGroceries and
 * SetStatusMissOrder end it by delaying GoOut until the animation has had its time, and DestroyCus
 * resets the customer at the door. The bubble reads dataBaseFood to see whether anything is still
 * wanted and clears it in HideUI, so a served dish has to leave the list before the bubble is
 * told.
 */
#include "game/gameplay/customers/CustomerController.h"

#include <algorithm>

#include "game/data/tables/TableLevels.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayConfig.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/hud/EffectManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(CustomerController);

using GamePlay::GamePlayManager;

static GamePlayManager& Level() { return *GamePlayManager::Instance(); }
static bool IsOver() { return GamePlayManager::hasGameResult || GamePlayManager::finishCountTime; }

void CustomerController::OnCreate() {
  CharacterBase::OnCreate();
  // Without a bubble set in the fields, the first OrderPanel among the children is taken.
  if (!bubble)
    if (auto all = node().GetInChildren<OrderPanel>(); !all.empty()) bubble = all.front();
}

// Undoes the two Add calls of SetUpCus, so that a customer resting in the pool does not react to
// pudding.
void CustomerController::OnDisable() {
  CharacterBase::OnDisable();
  GamePlayManager::onUsingPudding.Remove({this, &CustomerController::OnUsingPudding});
  GamePlayManager::onPuddingTimeOver.Remove({this, &CustomerController::OnUsingPuddingTimeOver});
}

// The customer must already be active and stand at its door, since the walk begins here. The
// position is an index into the places at the counter.
void CustomerController::SetUpCus(FoodOrder order, int position, int layer) {
  isMissOrder = false;
  SetAnimation(CustomerAnim::Walk, true);
  indexPosOrder = position;
  dataBaseFood = std::move(order);
  MoveCharacter(CustomerManager::Instance()->GetPosOrder(position), {this, &CustomerController::ShowOrder});
  GamePlayManager::onUsingPudding.Add({this, &CustomerController::OnUsingPudding});
  GamePlayManager::onPuddingTimeOver.Add({this, &CustomerController::OnUsingPuddingTimeOver});
  // Hidden during the walk, which also makes OnUsingGroceries pass over somebody who has not
  // arrived yet.
  bubble->node().SetActive(false);
  SetLayer(layer);
  // Comes last so that the walk just begun is held too when a customer enters during a pause.
  if (Level().isPaused) OnPauseGame();
}

void CustomerController::ShowOrder() {
  // Must come first: SetBubbleStatus returns early on an inactive bubble, and patience would not
  // start to run.
  bubble->node().SetActive(true);
  bubble->ShowOrder(dataBaseFood);
  AudioManager::Instance().PlaySoundBubble();
}

void CustomerController::GoOut() {
  CustomerManager& manager = *CustomerManager::Instance();
  SetLayer(--manager.currentLayer);
  // The place is given up as the customer turns to go, so the next one can be sent there while
  // this one is still walking out.
  manager.FreePosOrder(indexPosOrder);
  MoveCharacter(manager.GetGoOutPos(), {this, &CustomerController::DestroyCus});
  SetAnimation(isMissOrder ? CustomerAnim::WalkAngry : CustomerAnim::WalkHappy, true);
  Level().HandleCusGoOut();
}

// Runs on arrival at the door, and for the whole pool in CustomerManager::HideAllCus, so it has to
// cope with a customer in any stage of a visit.
void CustomerController::DestroyCus() {
  isCusTut = isMissOrder = false;
  status = CharacterStatus::None;
  bubble->HideUI();
  // A wait left alive here would fire during the next visit of the same customer.
  for (Tween* pending : {&tweenOrderDone_, &tweenMissOrder_, &tweenHideBubble_}) pending->Kill();
  Kill();
  SetLayer(1);
  // An inactive node is what marks a customer as ready to be picked again by CreateCus.
  node().SetActive(false);
}

void CustomerController::OnPauseGame() {
  CharacterBase::OnPauseGame();
  for (Tween* pending : {&tweenOrderDone_, &tweenMissOrder_, &tweenHideBubble_}) pending->Pause();
  if (bubble) bubble->PauseTween();
}
void CustomerController::OnUnPause() {
  CharacterBase::OnUnPause();
  for (Tween* pending : {&tweenOrderDone_, &tweenMissOrder_, &tweenHideBubble_}) pending->Play();
  if (bubble) bubble->UnPauseTween();
}

void CustomerController::CountDone() {
  if (!isCusTut) Level().HandleCusChange();
}

// Killing the old wait first means that one tween holds one pending action at a time; the newest
// replaces the one before.
void CustomerController::LeaveAfter(float seconds, Tween& tween, Action<> then) {
  tween.Kill();
  tween = Tween::Delay(this, seconds, std::move(then)).UseRealTime();
}

Vec3 CustomerController::SetStatusServeDone(const std::string& foodName) {
  // A second dish may arrive while the customer still cheers for the first; the return to its
  // waiting mood is then called off and set anew below.
  tweenOrderDone_.Kill();
  Level().AddFoodType(foodName);
  // Takes out a single match, so an order with the same dish twice still waits for the other one.
  if (auto found = std::ranges::find(dataBaseFood, foodName); found != dataBaseFood.end())
    dataBaseFood.erase(found);
  AchievementManager::AddFoodServe(foodName);
  SetAnimationIgnoreAnimCurrent(CustomerAnim::Happy, false);
  float happy = GetTimeAnim(CustomerAnim::Happy);
  // Called after the erase, because the bubble stops its patience bar only if it finds the order
  // empty.
  Vec3 place = bubble->OnServerFoodDone(foodName, true);
  const LevelData& level = Level().currentLevelData;
  if (dataBaseFood.empty()) {
    // The bubble goes before the customer does: with a happy animation of 1.2 seconds it closes at
    // 0.7 and the customer leaves at 1.2; with one of 3 seconds it leaves at 2.
    LeaveAfter(std::min(happy, 0.7f), tweenHideBubble_, {this, [this] { bubble->HideUI(); }});
    LeaveAfter(std::min(happy, 2.f), tweenOrderDone_, {this, [this] {
                                                         GoOut();
                                                         CountDone();
                                                       }});
    // Hearts and mood are read now, as HideUI will hide the former and reset the latter.
    CheckToAddSmile();
    AddCoinTip();
    if (GamePlay::APIManager::IsLevelCoin(level))
      EffectManager::Create(EffectType::AddCoin, place + Vec3{0, 1.45f, 1});
    AudioManager::Instance().PlayAudio(AudioConstant::Collect_Coin);
    ++GamePlayManager::dataCount.cusServed;
    Level().HandleOrderOver();
  } else {
    // More dishes are wanted, so after cheering the customer takes up the mood that its remaining
    // patience calls for.
    LeaveAfter(happy, tweenOrderDone_, {this, [this] { bubble->SetAnimCusByCurrentTimeBar(); }});
  }
  if (GamePlay::APIManager::IsLevelDish(level)) EffectManager::Create(EffectType::AddDish, place);
  AddCoinServeFood(foodName);
  PlaySoundHappy();
  return place;
}

void CustomerController::SetStatusMissOrder() {
  // Has to precede HideUI, which empties dataBaseFood.
  GamePlayDataManager::Instance().CacheFoodMiss(dataBaseFood);
  SetAnimation(CustomerAnim::Angry, false);
  status = CharacterStatus::MissOrder;
  bubble->HideUI();
  // The flag is set just before GoOut, which chooses the angry walk by it.
  LeaveAfter(std::min(GetTimeAnim(CustomerAnim::Angry), 2.f), tweenMissOrder_, {this, [this] {
                                                                                  isMissOrder = true;
                                                                                  GoOut();
                                                                                }});
  CountDone();
  Level().OnCusMiss();
  Level().HandleOrderOver();
}

// Serves all that is left of the order at once. A customer without an open bubble is left alone.
void CustomerController::OnUsingGroceries() {
  if (dataBaseFood.empty() || !bubble->node().activeSelf()) return;
  // The loop runs over a copy because it shortens dataBaseFood as it goes; the copy keeps the
  // order, so the front element is the dish in hand.
  FoodOrder order = dataBaseFood;
  Vec3 place;
  for (const std::string& food : order) {
    AchievementManager::AddFoodServe(food);
    AddCoinServeFood(food);
    Level().AddFoodType(food);
    dataBaseFood.erase(dataBaseFood.begin());
    place = bubble->OnServerFoodDone(food, false);
  }
  if (GamePlay::APIManager::IsLevelCoin(Level().currentLevelData))
    EffectManager::Create(EffectType::AddCoin, place + Vec3{0, 1.45f, 1});
  SetAnimation(CustomerAnim::Happy, false);
  // Reusing tweenOrderDone_ also cancels a return to the waiting mood that an earlier dish may
  // have left pending.
  LeaveAfter(std::min(GetTimeAnim(CustomerAnim::Happy), 0.7f), tweenOrderDone_, {this, [this] {
                                                                                   bubble->HideUI();
                                                                                   GoOut();
                                                                                   CountDone();
                                                                                 }});
  AudioManager::Instance().PlayAudio(AudioConstant::Collect_Coin);
  CheckToAddSmile();
  AddCoinTip();
  EffectManager::Create(EffectType::Groceries, bubble->node().WorldPosition() + Vec3{0.9f, -0.4f, 0});
  ++GamePlayManager::dataCount.cusServed;
  Level().HandleOrderOver();
  PlaySoundHappy();
}

void CustomerController::AddCoinServeFood(const std::string& foodName) {
  // Dishes handed over after the level has been decided bring neither coins nor progress.
  if (IsOver()) return;
  GamePlayConfig* menu = GamePlayConfig::Instance();
  // Without a menu the dish counts with a price of 0, but it is still counted as a dish.
  Level().AddCoin(menu ? menu->GetFoodPrice(foodName) : 0);
  if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->CheckCombo(bubble->node().WorldPosition());
  Level().AddDish();
  const FoodInfor* food = menu ? menu->GetFoodInforByName(foodName) : nullptr;
  if (food && food->countAddTopping) ++GamePlayManager::dataCount.dishAddTopping;
}

void CustomerController::AddCoinTip() {
  if (!UiTopbarGameplay::Instance()) return;
  const GamePlayGeneralData& pay = UiTopbarGameplay::Instance()->GetGeneralData();
  // The tip follows the mood in the bubble, so it must be worked out before HideUI sets that back
  // to Happy.
  int tip = bubble->status == BubbleStatus::Happy   ? pay.tip_happy
            : bubble->status == BubbleStatus::Sad   ? pay.tip_sad
            : bubble->status == BubbleStatus::Angry ? pay.tip_angry
                                                    : 0;
  GamePlayManager::dataCount.gold_tip += GamePlayManager::boostData.doubleIncome ? 2 * tip : tip;
  Level().AddCoin(tip);
}

void CustomerController::CheckToAddSmile() {
  if (IsOver() || !GamePlay::APIManager::IsLevelSmile(Level().currentLevelData)) return;
  Level().AddSmile(bubble->GetNumSmileAdd());
  bubble->AddSmileAnim();
}

void CustomerController::OnUsingPudding() { bubble->OnUsingPudding(GamePlayManager::showAnimPudding); }
void CustomerController::OnUsingPuddingTimeOver() { bubble->OnUsingPuddingTimeOver(); }

void CustomerController::PlaySoundHappy() {
  // Without a happy sound an angry one is not cut off either.
  if (soundHappy.empty()) return;
  StopSoundAngry();
  AudioManager::Instance().PlayAudio(soundHappy);
}
void CustomerController::PlaySoundAngry() {
  if (soundAngry.empty()) return;
  if (!soundHappy.empty()) AudioManager::Instance().StopSingleAudio(soundHappy);
  AudioManager::Instance().PlayAudio(soundAngry);
}
void CustomerController::StopSoundAngry() {
  if (!soundAngry.empty()) AudioManager::Instance().StopSingleAudio(soundAngry);
}
