/*
 * Fills glasses, moves the figure that pours them, and hands finished drinks to waiting customers.
 * DoWorking starts a machine's timer, its glass and its pouring figure together; when the timer
 * ends, HandleFinish clears the busy flag and fires CreatDrinkDoneEvent. DrinkAutoServeController
 * answers that event, or a new order bubble after a delay, by offering the drinks of its machines,
 * and a machine whose drink was taken starts to fill again. Running tweens are kept in members so
 * that a pause can halt them and a new round can end them.
 */
#include "game/gameplay/items/Drinks.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/items/ShowFoodTimer.h"

COMPONENT(DrinkSingle);
COMPONENT(DrinkPourAnim);
COMPONENT(DrinkMachineSingle);
COMPONENT(DrinkAutoServeController);
COMPONENT(SideDishAutoServeController);

using GamePlay::GamePlayManager;

// --- the glass

const AnimByUpgradeInfor* DrinkSingle::Look() const { return ItemState::ForLevel(data, upgradeByConfig); }

void DrinkSingle::OnEnable() {
  LevelComponent::OnEnable();
  tween_.Kill();
  // At rest the picture is whole; only Doing empties it and lets it fill up again.
  if (fill) fill->SetFill(1);
  auto* skeleton = GetComponent<SkeletonController>();
  if (!skeleton || !Look()) return;
  skeleton->SetAnim(Look()->anim);
  skeleton->Pause();
}
void DrinkSingle::Doing(float seconds) {
  if (fill) {
    // An earlier filling must end first, or it would go on writing to the same picture while this
    // one starts from zero.
    tween_.Kill();
    fill->SetFill(0);
    tween_ = Tween::Fill(fill.Get(), 1, seconds).SetEase(Ease::Linear).UseRealTime();
  }
  if (auto* skeleton = GetComponent<SkeletonController>(); skeleton && Look())
    skeleton->PlayAnim(Look()->anim, seconds);
}
void DrinkSingle::OnPauseGame() {
  tween_.Pause();
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->Pause();
}
void DrinkSingle::OnUnPause() {
  tween_.Play();
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->UnPause();
}

// --- the pouring figure

DrinkPourLayerData DrinkPourLayerData::FromText(std::string_view text) {
  std::string numbers(text);
  // Both signs become blanks so that three plain numbers are left: "2=18>22" is read as "2 18 22",
  // which gives glass 2, order 18 on the way and 22 while pouring.
  std::ranges::replace_if(
      numbers, [](char sign) { return sign == '=' || sign == '>'; }, ' ');
  std::vector<float> read = ParseFloats(numbers, 3, 3);
  return {static_cast<int>(read[0]), static_cast<int>(read[1]), static_cast<int>(read[2])};
}

void DrinkPourAnim::OnEnable() {
  LevelComponent::OnEnable();
  ShowResting(true);
  // The entry's text is a number of seconds here, not the name of an animation. Without an entry
  // for the level timeDoing_ keeps its value.
  if (const AnimByUpgradeInfor* time = ItemState::ForLevel(timeDoingByLevel, upgradeByConfig))
    timeDoing_ = ParseValue<float>(time->anim);
}

void DrinkPourAnim::ShowResting(bool resting) {
  if (objOnOffWhenDoing) objOnOffWhenDoing->SetActive(resting);
  // Where no resting picture is given, the skeleton stays in view at rest too, as nothing else
  // would stand for the figure.
  if (skeleton) skeleton->node().SetActive(!resting || !objOnOffWhenDoing);
}

// A glass without an entry in drinkLayers gets the two common orders, as does every glass while
// usingListDrinkLayer is off.
DrinkPourLayerData DrinkPourAnim::LayersAt(int drinkIndex) const {
  auto own = std::ranges::find(drinkLayers, drinkIndex, &DrinkPourLayerData::drinkIndex);
  if (usingListDrinkLayer && own != drinkLayers.end()) return *own;
  return {drinkIndex, orderLayerWhenMove, orderLayerWhenPourAnim};
}
void DrinkPourAnim::SetLayer(int order) {
  if (skeleton && skeleton->skeAnimation) skeleton->skeAnimation->order = order;
}

// The figure serves one glass at a time. A call while it is busy is dropped, but not lost:
// FinishPour finds that glass later by its active timer.
void DrinkPourAnim::Working(int drinkIndex) {
  if (isDoing_ || drinkIndex >= static_cast<int>(postionMoveDoing.size())) return;
  // A way back that is still under way would pull the figure from the new glass, and HideAnim at
  // its end would clear the round.
  tMoveBack_.Kill();
  if (std::ranges::find(listIndexDrinkMove_, drinkIndex) == listIndexDrinkMove_.end())
    listIndexDrinkMove_.push_back(drinkIndex);
  ShowResting(false);
  isDoing_ = true;
  // The animation covers the way and the pouring together: 0.3 + 1 = 1.3 seconds with the default
  // times.
  if (const AnimByUpgradeInfor* anim = ItemState::ForLevel(animDatas, upgradeByConfig); anim && skeleton)
    skeleton->PlayAnim(anim->anim, timeMove + timeDoing_);
  SetLayerBack(drinkIndex);  // only now: the skeleton finds its puppet when it first plays
  tDoing_ = Tween::Move(&skeleton->node(), postionMoveDoing[static_cast<size_t>(drinkIndex)]->WorldPosition(),
                        timeMove)
                .UseRealTime()
                .OnComplete({this, [=, this] { SetLayerFront(drinkIndex); }});
  tFinish_ =
      Kitchen::After(this, timeMove + timeDoing_ + 0.001f, {this, [=, this] { FinishPour(drinkIndex); }});
}

// Goes on to the first glass whose timer is active and that this round has not visited yet, else
// back to the resting place. If glass 0 is done while timers 1 and 2 stay active, it goes to 1,
// then to 2, then home. isDoing_ has to be cleared before that, or Working would return at once.
void DrinkPourAnim::FinishPour(int drinkIndex) {
  isDoing_ = false;
  for (int i = 0; i < static_cast<int>(timers.size()); ++i)
    if (timers[static_cast<size_t>(i)]->activeSelf() &&
        std::ranges::find(listIndexDrinkMove_, i) == listIndexDrinkMove_.end())
      return Working(i);
  SetLayerBack(drinkIndex);
  tMoveBack_ = Tween::Move(&skeleton->node(), defautPosition->WorldPosition(), timeMove)
                   .UseRealTime()
                   .OnComplete({this, &DrinkPourAnim::HideAnim});
}

void DrinkPourAnim::HideAnim() {
  // Emptying the list ends the round, so that each glass may be visited again. At an upgrade level
  // that levelOnOffObj does not list, the skeleton stays in view instead of the resting picture.
  listIndexDrinkMove_.clear();
  ShowResting(std::ranges::find(levelOnOffObj, Kitchen::UpgradeLevel(upgradeByConfig)) !=
              levelOnOffObj.end());
}

void DrinkPourAnim::OnPauseGame() {
  for (Tween* running : {&tDoing_, &tFinish_, &tMoveBack_}) running->Pause();
  if (skeleton) skeleton->Pause();
}
void DrinkPourAnim::OnUnPause() {
  for (Tween* running : {&tDoing_, &tFinish_, &tMoveBack_}) running->Play();
  if (skeleton) skeleton->UnPause();
}

// --- the machine

void DrinkMachineSingle::OnEnable() {
  InteractItemBase::OnEnable();
  GamePlayManager::onStartLevel.Add({this, &DrinkMachineSingle::SetUpWhenStart});
}
void DrinkMachineSingle::OnDisable() {
  InteractItemBase::OnDisable();
  GamePlayManager::onStartLevel.Remove({this, &DrinkMachineSingle::SetUpWhenStart});
}
void DrinkMachineSingle::SetUpWhenStart() {
  // DoWorking refuses while this flag is set, so one left over from an unfinished filling would
  // keep the machine idle in the new level.
  isWorking_ = false;
  if (activeWhenStart && Kitchen::IsUnlocked(upgradeByConfigName)) DoWorking();
}

void DrinkMachineSingle::DoWorking() {
  auto* timer = GetComponent<ShowFoodTimer>();
  if (isWorking_ || !timer) return;
  isWorking_ = true;
  float time = timer->GetTimePlay();
  // Without a cooking time the drink is ready at once: the glass fills within a hundredth of a
  // second and the timer is not started. HandleFinish kills the timer, so the fast animation is
  // played after it.
  if (time <= 0) {
    if (drink) drink->Doing(0.01f);
    HandleFinish();
    return timer->PlayAnimFastCook();
  }
  ItemState::GoOn(node(), time);
  timer->Play(time, {this, &DrinkMachineSingle::HandleFinish});
  if (drink) drink->Doing(time);
  if (drinkPourAnim) drinkPourAnim->Working(currentIndex);
}

void DrinkMachineSingle::HandleFinish() {
  auto* timer = GetComponent<ShowFoodTimer>();
  timer->ForceKill();
  // Only the timed way through DoWorking called GoOn with a time, so only then is it called again
  // with 0.
  if (timer->GetTimePlay() > 0) ItemState::GoOn(node(), 0);
  // This must come before the event: a listener may serve this very drink in answer, and
  // CheckAutoServeDrink turns down a machine that is still working.
  isWorking_ = false;
  EventManager::Fire(GamePlay::CreatDrinkDoneEvent{});
}

// An idle machine counts as one with a full glass. The pressed one is asked first, then its
// neighbours in list order: if it is filling and the second neighbour is idle, the drink comes
// from that neighbour, which then fills again. If no customer wants the drink, nothing starts and
// the glass stays full.
void DrinkMachineSingle::OnTouchButton() {
  ZoomFx();
  DrinkMachineSingle* ready = isWorking_ ? nullptr : this;
  for (size_t i = 0; !ready && i < otherDrinkMachine.size(); ++i)
    if (DrinkMachineSingle* other = otherDrinkMachine[i].Get();
        other && !other->isWorking_ && other->node().IsActive())
      ready = other;
  if (ready && Serving::Serve(currentFood, ready->Glass())) ready->DoWorking();
}

bool DrinkMachineSingle::CheckAutoServeDrink() {
  // The flag is tested first because a successful Serve has already given the drink to a customer.
  if (isWorking_ || !Serving::Serve(currentFood, Glass())) return false;
  DoWorking();
  return true;
}

void DrinkMachineSingle::OnPauseGame() {
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->Pause();
}
void DrinkMachineSingle::OnUnPause() {
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->UnPause();
}

// --- serving by itself

void DrinkAutoServeController::OnEnable() {
  LevelComponent::OnEnable();
  if (!isGetTime) timeDelayServeBubble = TableGlobal::Get().timeDelayAutoServeFoodBubbleShow;
  EventManager::Subscribe(this, &DrinkAutoServeController::OnBubble);
  EventManager::Subscribe(this, &DrinkAutoServeController::OnDrink);
}
void DrinkAutoServeController::OnDisable() {
  LevelComponent::OnDisable();
  EventManager::Unsubscribe(this, &DrinkAutoServeController::OnBubble);
  EventManager::Unsubscribe(this, &DrinkAutoServeController::OnDrink);
}
void DrinkAutoServeController::ClickButtonByChild() {
  // This round offers the drinks now, so a delay still waiting to do the same is dropped.
  tDelayServe_.Kill();
  for (const Ref<DrinkMachineSingle>& machine : listDrinkMachine)
    if (machine && machine->node().IsActive()) machine->CheckAutoServeDrink();
}
void DrinkAutoServeController::OnBubble(GamePlay::BubbleCusShowEvent) {
  if (!Kitchen::CanAutoServe()) return;
  tDelayServe_ =
      Kitchen::After(this, timeDelayServeBubble, {this, &DrinkAutoServeController::ClickButtonByChild});
}
void DrinkAutoServeController::OnDrink(GamePlay::CreatDrinkDoneEvent) {
  if (Kitchen::CanAutoServe()) ClickButtonByChild();
}
void DrinkAutoServeController::OnUnPause() {
  // A delay that was halted runs on for the rest of its time; if there is none, the drinks are
  // offered at once.
  if (tDelayServe_.IsAlive())
    tDelayServe_.Play();
  else if (Kitchen::CanAutoServe())
    ClickButtonByChild();
}

void SideDishAutoServeController::OnStart() {
  EventManager::Subscribe(this, &SideDishAutoServeController::OnFood);
}
void SideDishAutoServeController::OnFood(GamePlay::CreatFoodDoneEvent event) {
  if (event.foodName == foodName && Kitchen::CanAutoServe()) ClickButtonByChild();
}
void SideDishAutoServeController::ClickButtonByChild() {
  // One call presses one dish, the first active one in the list, and then returns, whether or not
  // a customer took it.
  for (const Ref<InteractToServe>& food : listFood)
    if (food && food->node().activeSelf()) return food->OnTouchButton();
}
void SideDishAutoServeController::OnUnPause() {
  if (Kitchen::CanAutoServe()) ClickButtonByChild();
}
