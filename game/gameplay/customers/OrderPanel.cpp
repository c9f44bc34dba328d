/*
 * Shows what a customer wants and lets its patience run out. ShowOrder sets the time and fills the
 * slots, and SetBubbleStatus starts a tween that empties the bar; each step of it goes to
 * OnPatienceChange, which lowers the mood, and its end to OnPatienceOver, which makes the customer
 * miss its order. Serving a dish, pudding and cupcake all refill the bar by calling
 * SetBubbleStatus again. The fill of imgProcess is itself the record of patience, and HideUI puts
 * everything back for the next visit.
 */
#include "game/gameplay/customers/OrderPanel.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/customers/CustomerController.h"
#include "game/level_screens/hud/EffectManager.h"
#include "game/level_screens/lessons/TutorialController.h"

COMPONENT(OrderPanel);

using GamePlay::GamePlayManager;
using GamePlay::TutorialController;

// The bubble has to hang below a customer, since the result is used unchecked.
CustomerController& OrderPanel::Owner() const { return *node().GetInParents<CustomerController>(); }
void OrderPanel::Show(const Ref<Image>& part, bool shown) {
  if (part) part->node().SetActive(shown);
}
// An empty sprite name leaves the present look alone.
void OrderPanel::SetLook(const std::string& sprite) {
  if (imgProcess && !sprite.empty()) imgProcess->SetSprite(sprite);
}

// Subscribed only while the bubble is open; OnDisable has to mirror this list.
void OrderPanel::OnEnable() {
  EventManager::Subscribe(this, &OrderPanel::OnStageChange);
  EventManager::Subscribe(this, &OrderPanel::OnSecondChance);
  GamePlayManager::onGameFinish.Add({this, &OrderPanel::OnGameFinish});
  TutorialController::onUnPauseTimeCus.Add({this, &OrderPanel::UnPauseTween});
}
void OrderPanel::OnDisable() {
  EventManager::Unsubscribe(this, &OrderPanel::OnStageChange);
  EventManager::Unsubscribe(this, &OrderPanel::OnSecondChance);
  GamePlayManager::onGameFinish.Remove({this, &OrderPanel::OnGameFinish});
  TutorialController::onUnPauseTimeCus.Remove({this, &OrderPanel::UnPauseTween});
}

// A host in the right clothes keeps guests happy for longer.
static float FullPatience() {
  // The bonus is worked out from the base time and added to it: 20 seconds with a bonus of 2 give
  // 22.
  float seconds = GamePlayDataManager::hardLevelCurrent.time_patience;
  return seconds + GamePlay::APIManager::GetCusPatienceFashion(seconds);
}

void OrderPanel::ShowOrder(const FoodOrder& order) {
  HideWarning();
  // Ticks of the previous order may still have a delay running; with the flags cleared they leave
  // the new slots alone.
  std::ranges::fill(arrFoodWaitDestroy_, false);
  canServe_ = true;
  // Set before ShowPatience, because the length of the bar's tween is calculated from it.
  timerPatience = FullPatience();
  ShowPatience();
  // Somebody who arrives while pudding is active is frozen as well, without the flying effect.
  if (GamePlayManager::isPuddingActive) OnUsingPudding(false);
  LoadFoodToBubble(order);
  ShowUINormal();
  EventManager::Fire(GamePlay::BubbleCusShowEvent{});
}

// A lesson may want its customer to have waited long.
void OrderPanel::ShowPatience() {
  BubbleStatus mood = BubbleStatus::None;
  bool isForced = TutorialController::IsOverrideStatusCus(mood);
  // For any other forced mood no countdown is started here.
  if (isForced && mood != BubbleStatus::Angry) return;
  // A quarter lies below percentStartAngry, so the mood is Angry at once; of 20 seconds 5 are
  // left.
  SetBubbleStatus(isForced ? 0.25f : 1);
  SetAnimCusByCurrentTimeBar();
  if (!isForced) return;
  // SetBubbleStatus does not touch the sprite and may show both hearts, so the look of a long wait
  // is completed by hand.
  SetLook(sprFillAngry);
  Show(heartIcon1, false);
}

void OrderPanel::LoadFoodToBubble(const FoodOrder& order) {
  // The fewer dishes, the larger each is drawn.
  float height = order.size() < 2 ? 122 : order.size() == 2 ? 96 : 78;
  for (size_t i = 0; i < listRootFood.size(); ++i) {
    Node& slot = *listRootFood[i];
    // Emptied even if the slot stays unused, so that no dish of an earlier order remains.
    ClearSlot(i);
    slot.SetActive(i < order.size());
    slot.SetSize({slot.Size().x, height});
    listChecked[i]->SetActive(false);
    const Node* food =
        i < order.size() ? GamePlay::ResourceManager::Instance().LoadFoodObject(order[i]) : nullptr;
    if (!food) continue;
    Node* icon = World::Instantiate(*food, &slot);
    // OnServerFoodDone finds the slot of a dish by this name.
    icon->name = order[i];
    // Fits the icon to the slot and enlarges it by a quarter: 120 high in a slot of 96 gives 96 /
    // 120 * 1.25 = 1. The lower bound of 1 prevents a division by zero.
    icon->SetScale(height / std::max(1.f, icon->Size().y) * 1.25f);
    icon->SetLocalPosition({});
    // Moved behind the new icon in the child list, so that the tick is drawn over it.
    listChecked[i]->MoveToLast();
  }
}

// Takes the dish out; the tick stays.
void OrderPanel::ClearSlot(size_t index) {
  // Loops over a copy of the children, as destroying one may change the list itself.
  for (Node* child : std::vector(listRootFood[index]->children()))
    if (child != listChecked[index].Get()) World::Destroy(child);
}

void OrderPanel::ShowUINormal() {
  // The scale is remembered the first time; reading it again in the middle of a pop would make a
  // shrunken size the resting one.
  Vec3 rest = restScale_ == Vec3() ? restScale_ = node().Scale() : restScale_;
  auto at = [&](float k) { return Vec3{rest.x * k, rest.y * k, rest.z}; };
  node().SetScale(at(0.6f));
  Sequence(this)
      .Append(Tween::Scale(&node(), at(1.015f), 0.12f))
      .Append(Tween::Scale(&node(), at(0.98f), 0.1f))
      .Append(Tween::Scale(&node(), rest, 0.1f))
      .AsTween()
      .UseRealTime();
  if (TutorialController::Instance()) TutorialController::Instance()->OnBubbleShowEvent();
}

void OrderPanel::SetBubbleStatus(float fill) {
  // A closed bubble must not start a countdown.
  if (!node().IsActive()) return;
  tweenFillBar_.Kill();
  const GamePlayManager* level = GamePlayManager::Instance();
  bool isSmileLevel = level && GamePlay::APIManager::IsLevelSmile(level->currentLevelData);
  // Both hearts return with each refill; if the bar is still at or below percentRemoveOneHeart,
  // the next step takes the first away again.
  Show(heartIcon1, isSmileLevel);
  Show(heartIcon2, isSmileLevel);
  imgProcess->SetFill(fill);
  // Whoever has just been calmed is calm at once: the tip depends on it.
  status = fill >= percentStartSad     ? BubbleStatus::Happy
           : fill >= percentStartAngry ? BubbleStatus::Sad
                                       : BubbleStatus::Angry;
  // The bar still shows the new fill, but nothing runs down once the level has a result.
  if (GamePlayManager::hasGameResult) return;
  // The time shrinks with the fill, so the bar always empties at the same pace: half of 20 seconds
  // takes 10.
  tweenFillBar_ = Tween::Fill(imgProcess.Get(), 0, timerPatience * fill)
                      .SetEase(Ease::Linear)
                      .UseRealTime()
                      .OnStep({this, &OrderPanel::OnPatienceChange})
                      .OnComplete({this, &OrderPanel::OnPatienceOver});
  // A lesson or the ice holds the bar; it is created all the same, so that UnPauseTween has
  // something to resume.
  if (TutorialController::pauseCusTimer || IsShown(imgIce)) tweenFillBar_.Pause();
}

void OrderPanel::OnPatienceChange() {
  float fill = Patience();
  if (fill >= percentStartSad) {
    SetLook(sprFillNormal);
    status = BubbleStatus::Happy;
  } else if (fill >= percentStartAngry) {
    SetLook(sprFillSad);
    // The step runs again and again, so the animation changes only on entering the mood, and not
    // while the customer cheers for a dish.
    if (currentAnimCus_ != CustomerAnim::Sad && !isPlayAnimHappy_) {
      currentAnimCus_ = CustomerAnim::Sad;
      Owner().SetAnimation(CustomerAnim::Sad, true);
      status = BubbleStatus::Sad;
    }
  } else {
    SetLook(sprFillAngry);
    if (currentAnimCus_ != CustomerAnim::Angry && !isPlayAnimHappy_) {
      currentAnimCus_ = CustomerAnim::Angry;
      Owner().SetAnimation(CustomerAnim::Angry, true);
      status = BubbleStatus::Angry;
      Owner().PlaySoundAngry();
      ShowWarningFx();
    }
  }
  // At exactly 0.6 the mood is still Happy, but the first heart is already lost.
  if (fill <= percentRemoveOneHeart && IsShown(heartIcon1)) Show(heartIcon1, false);
}

void OrderPanel::SetAnimCusByCurrentTimeBar() {
  float fill = Patience();
  const char* mood = fill >= percentStartSad     ? CustomerAnim::Idle
                     : fill >= percentStartAngry ? CustomerAnim::Sad
                                                 : CustomerAnim::Angry;
  // Empty stands for contentment, so the next drop to sad or angry is seen as a change by
  // OnPatienceChange.
  currentAnimCus_ = fill >= percentStartSad ? "" : mood;
  Owner().SetAnimation(mood, true);
  if (fill < percentStartAngry) Owner().PlaySoundAngry();
}

void OrderPanel::ShowWarningFx() {
  sequenceWarning_.Kill();
  if (!imgWarning) return;
  Show(imgWarning, true);
  imgWarning->SetAlpha(0.7f);
  Sequence pulse(this);
  // Ends at the alpha it starts from, so the endless loop does not jump; one round takes 0.6
  // seconds.
  for (float alpha : {1.f, 0.7f, 0.4f, 0.7f}) pulse.Append(Tween::Fade(imgWarning.Get(), alpha, 0.15f));
  sequenceWarning_ = pulse.AsTween().UseRealTime().SetLoops(-1);
}
void OrderPanel::HideWarning() {
  sequenceWarning_.Kill();
  Show(imgWarning, false);
}

void OrderPanel::OnPatienceOver() {
  GamePlayManager& level = *GamePlayManager::Instance();
  if (GamePlay::APIManager::IsLevelMissOrder(level.currentLevelData)) {
    level.SetPosFocusTutNSC(imgProcess->node().WorldPosition());
    // The short wait leaves room for OnSecondChance to kill it, in which case the customer does
    // not miss its order.
    tMissOrder_ = Tween::Delay(this, 0.15f, [this] { Owner().SetStatusMissOrder(); }).UseRealTime();
  } else {
    Owner().SetStatusMissOrder();
  }
  level.HandleMissOrder();
}

// The caller must have taken the dish out of dataBaseFood already, since Refill looks at what
// remains. Returns a zero vector if no slot holds the dish.
Vec3 OrderPanel::OnServerFoodDone(const std::string& foodName, bool flies) {
  isPlayAnimHappy_ = true;
  // A further dish restarts the 1.5 seconds instead of letting the earlier timer end the cheering.
  tHappy_.Kill();
  tHappy_ = Tween::Delay(this, 1.5f, [this] { isPlayAnimHappy_ = false; }).UseRealTime();
  Vec3 place;
  for (size_t i = 0; i < listRootFood.size(); ++i) {
    Node* slot = listRootFood[i].Get();
    // A slot already being ticked off is skipped, so two equal dishes served in quick succession
    // tick two different slots.
    if (arrFoodWaitDestroy_[i] || !slot->activeSelf() || !slot->Find(foodName)) continue;
    arrFoodWaitDestroy_[i] = true;
    place = listChecked[i]->WorldPosition();
    auto tick = [this, i] {
      ClearSlot(i);
      listChecked[i]->SetActive(true);
      Tween::Delay(this, 0.3f, [this, i] {
        if (!arrFoodWaitDestroy_[i]) return;  // a new order has come meanwhile
        arrFoodWaitDestroy_[i] = false;
        auto shown =
            std::ranges::count_if(listRootFood, [](const Ref<Node>& slot) { return slot->activeSelf(); });
        // The last slot keeps its tick, so the bubble does not stand empty before HideUI closes
        // it.
        if (shown > 1) listRootFood[i]->SetActive(false);
      }).UseRealTime();
    };
    // A flying dish gets 0.25 seconds to arrive before the icon turns into a tick.
    if (flies)
      Tween::Delay(this, 0.25f, {this, tick}).UseRealTime();
    else
      tick();
    break;
  }
  Refill();
  HideWarning();
  // Differs from both sad and angry, so OnPatienceChange can start either again after the
  // cheering.
  currentAnimCus_ = CustomerAnim::Happy;
  return place;
}

void OrderPanel::Refill() {
  // With nothing left to wait for, the bar stops where it is, and the customer cannot miss an
  // order it has received.
  if (Owner().IsNotHaveFood()) return tweenFillBar_.Kill();
  // Under ice the bar is full already. Otherwise 0.5 with 20 percent becomes 0.7, and 0.9 stops at
  // 1.
  if (!IsShown(imgIce))
    SetBubbleStatus(
        std::min(1.f, Patience() + GamePlayDataManager::hardLevelCurrent.percent_fill_serve_done / 100));
}

bool OrderPanel::CanServe() const { return canServe_ && !Owner().IsNotHaveFood(); }
// The first heart is worth a second smile and is gone once patience has dropped to 0.6, unless a
// refill brought it back.
int OrderPanel::GetNumSmileAdd() const { return IsShown(heartIcon1) ? 2 : 1; }

void OrderPanel::AddSmileAnim() {
  auto fly = [this](const Ref<Image>& heart, float delay) {
    if (!IsShown(heart)) return;
    // The heart is captured by value, because the parameter is gone when the delay ends.
    Tween::Delay(this, delay, [this, heart] {
      EffectManager::Create(EffectType::AddSmile, heart->node().WorldPosition());
      Tween::Delay(this, 0.25f, [heart] { Show(heart, false); }).UseRealTime();
    }).UseRealTime();
  };
  fly(heartIcon1, 0);
  fly(heartIcon2, 0.1f);
}

// Empties the customer's order too, so whoever needs the dishes must read them before.
void OrderPanel::HideUI() {
  for (Tween* pending : {&tweenFillBar_, &tMissOrder_, &tFlyCupcake_, &tHappy_}) pending->Kill();
  // Reset by hand, since the timer that would have ended the cheering was just killed.
  canServe_ = isPlayAnimHappy_ = false;
  status = BubbleStatus::Happy;
  Owner().dataBaseFood.clear();
  timerPatience = 0;
  for (const Ref<Image>& part : {heartIcon1, heartIcon2, imgIce}) Show(part, false);
  imgProcess->SetFill(1);
  SetLook(sprFillNormal);
  for (const Ref<Node>& tick : listChecked) tick->SetActive(false);
  for (size_t i = 0; i < listRootFood.size(); ++i) ClearSlot(i);
  currentAnimCus_.clear();
  HideWarning();
  node().SetActive(false);
}

void OrderPanel::OnUsingPudding(bool flies) {
  // A closed bubble has nothing to freeze, and a customer whose miss is already pending can't be
  // saved this way.
  if (!node().activeSelf() || tMissOrder_.IsAlive()) return;
  tweenFillBar_.Kill();
  // The ice has to show before SetBubbleStatus, which pauses the new countdown only if it sees it.
  Show(imgIce, true);
  HideWarning();
  SetLook(sprFillNormal);
  SetBubbleStatus(1);
  SetAnimCusByCurrentTimeBar();
  if (flies) EffectManager::Create(EffectType::Pudding, imgProcess->node().WorldPosition());
}

void OrderPanel::OnUsingPuddingTimeOver() {
  if (!IsShown(imgIce)) return;
  // Hidden first for the opposite reason: the full bar must start running at once.
  Show(imgIce, false);
  SetBubbleStatus(1);
}

void OrderPanel::OnUsingCupcake(bool flies) {
  EffectManager::flyCupcake = flies;
  HideWarning();
  EffectManager::Create(EffectType::Cupcake,
                        heartIcon1 ? heartIcon1->node().WorldPosition() : node().WorldPosition());
  SetBubbleStatus(1);
  SetAnimCusByCurrentTimeBar();
  SetLook(sprFillNormal);
  tweenFillBar_.Pause();
  // The full bar rests for half a second; UnPauseTween then starts it, unless a lesson or the ice
  // still holds it.
  tFlyCupcake_ = Tween::Delay(this, 0.5f, {this, &OrderPanel::UnPauseTween}).UseRealTime();
  Owner().StopSoundAngry();
}

void OrderPanel::PauseTween() {
  for (Tween* running : {&tweenFillBar_, &tMissOrder_, &tFlyCupcake_}) running->Pause();
}

void OrderPanel::UnPauseTween() {
  // While a lesson stops the clock, leaving a pause must not start it.
  if (TutorialController::pauseCusTimer) return;
  if (!IsShown(imgIce)) tweenFillBar_.Play();
  // A pending miss is completed at once rather than resumed.
  tMissOrder_.Complete();
  tFlyCupcake_.Play();
}

// The customer who was about to leave when a second chance was taken stays.
void OrderPanel::OnSecondChance(GamePlay::BuyNSC) {
  tMissOrder_.Kill();
  Owner().StopSoundAngry();
}

void OrderPanel::OnStageChange(GamePlay::ChangeStageEndlessEvent) {
  float patience = FullPatience();
  // The check keeps a patience of zero from being a divisor.
  if (patience > 0) tweenFillBar_.SetSpeed(timerPatience / patience);
  timerPatience = patience;
}
