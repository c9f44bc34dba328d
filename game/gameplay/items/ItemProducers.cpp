/*
 * Runs the kitchen's machines: a timer counts down, then food appears by showing a hidden place or
 * by changing the state of a full one. DoWorking starts the ShowFoodTimer on the same node, and
 * the timer calls HandleFinish, which puts the food out and frees the machine. The producers share
 * that path and differ in PutOut; AutoCreatFoodInTime has a path of its own and starts itself
 * again while there is room. Whether a place is taken is read from its node being active, and
 * isWorking_ keeps runs from overlapping.
 */
#include "game/gameplay/items/ItemProducers.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/items/ShowFoodTimer.h"

COMPONENT(CreateOtherItemWhenChangeState);
COMPONENT(InteractOtherItemWhenChangeState);
COMPONENT(InteractToCookSoup);
COMPONENT(AutoCreatFoodInTime);

using GamePlay::GamePlayManager;

void ItemProducer::OnEnable() {
  LevelComponent::OnEnable();
  GamePlayManager::onStartLevel.Add({this, &ItemProducer::SetUpWhenStart});
}
void ItemProducer::OnDisable() {
  LevelComponent::OnDisable();
  GamePlayManager::onStartLevel.Remove({this, &ItemProducer::SetUpWhenStart});
}
void ItemProducer::OnPauseGame() {
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->Pause();
}
void ItemProducer::OnUnPause() {
  if (auto* skeleton = GetComponent<SkeletonController>()) skeleton->UnPause();
}

void ItemProducer::SetUpWhenStart() {
  // A run cut off by the end of a level would leave this set, and DoWorking would then refuse to
  // start.
  isWorking_ = false;
  if (activeWhenStart && Kitchen::IsUnlocked(upgradeByConfigName)) DoWorking();
}

void ItemProducer::DoWorking() {
  auto* timer = GetComponent<ShowFoodTimer>();
  if (isWorking_ || !timer) return;
  isWorking_ = true;
  timePlay_ = timer->GetTimePlay();
  // A skeleton with no cooking time skips this step. HandleFinish tests the same stored time, so
  // both steps of the flow are taken or neither is.
  if (timePlay_ > 0 || GetComponent<CollectionItem>()) ItemState::GoOn(node(), timePlay_);
  timer->Play(timePlay_, {this, &ItemProducer::HandleFinish});
  if (timePlay_ <= 0) timer->PlayAnimFastCook();
}

void ItemProducer::HandleFinish() {
  PutOut();
  Present(GetComponent<ShowFoodTimer>()).ForceKill();
  // The second step of the flow: with "idle>cook" and "cook>idle" the machine stands at "idle"
  // again and can take another run.
  if (timePlay_ > 0 || GetComponent<CollectionItem>()) ItemState::GoOn(node(), 0);
  isWorking_ = false;
}

void CreateOtherItemWhenChangeState::PutOut() {
  if (!target) return;
  int quantity = Kitchen::Quantity(upgradeByConfigName), made = 0, index = 0;
  for (const Ref<Node>& place : target->listObject) {
    // By default the quantity limits which places are looked at, full ones included; with
    // ignoreCurrentMaxFood it limits how many are filled. With quantity 2 and only the first of
    // three places full, the default fills the second, the flag fills the second and third.
    if (ignoreCurrentMaxFood ? made >= quantity : index++ >= quantity) break;
    if (place->activeSelf()) continue;
    place->SetActive(true);
    ++made;
  }
  for (; made > 0; --made) EventManager::Fire(GamePlay::CreatFoodDoneEvent{foodCreat});
}

void InteractOtherItemWhenChangeState::PutOut() {
  if (!target) return;
  int places = std::min(target->Quantity(), static_cast<int>(target->listObject.size())),
      quantity = Kitchen::Quantity(upgradeByConfigName);
  // Two upgrades set the bounds: the target's says how many places are in use, the machine's own
  // how many are served in one run. The first place is tried even if the quantity is 0.
  for (int i = 0, made = 0; i < places && (i == 0 || made < quantity); ++i) {
    Node& place = *target->listObject[static_cast<size_t>(i)];
    if (!place.activeSelf()) {
      place.SetActive(true);
      ++made;
      continue;
    }
    auto change = std::ranges::find(listChangeStateData, ItemState::Of(place),
                                    &GamePlay::ChangeStateItemData::stateFrom);
    // A full place in a state without an entry stays as it is and uses up nothing of the quantity.
    if (change == listChangeStateData.end()) continue;
    ItemState::Set(place, change->stateTo);
    ++made;
  }
}

void InteractToCookSoup::OnTouchButton() {
  ZoomFx();
  // DoWorking returns at once for a machine that is still running, so pressing again neither
  // restarts nor shortens its run.
  if (soupMachine) soupMachine->DoWorking();
  if (soupMachine2) soupMachine2->DoWorking();
}

void AutoCreatFoodInTime::OnCreate() {
  if (places.empty())
    for (Node* child : node().children()) places.push_back(child);
}
void AutoCreatFoodInTime::OnEnable() {
  LevelComponent::OnEnable();
  GamePlayManager::onStartLevel.Add({this, &AutoCreatFoodInTime::OnStartLevel});
  isWorking_ = hasStarted_ = false;
}
void AutoCreatFoodInTime::OnDisable() {
  LevelComponent::OnDisable();
  GamePlayManager::onStartLevel.Remove({this, &AutoCreatFoodInTime::OnStartLevel});
}
void AutoCreatFoodInTime::OnStartLevel() {
  hasStarted_ = Kitchen::IsUnlocked(upgradeByConfigName);
  if (hasStarted_) DoWorking();
}
// One that was taken makes room; nothing tells of it but the place itself.
void AutoCreatFoodInTime::OnUpdate() {
  // HandleFinish ends the chain when the places are full, so this check in each update is what
  // starts it again.
  if (hasStarted_ && !isWorking_ && !GamePlayManager::hasGameResult && !CheckMaxItemCanCreat()) DoWorking();
}

// True means that there is no room left. The limit is the smaller of quantity and places: quantity
// 3 with 2 places is full at 2.
bool AutoCreatFoodInTime::CheckMaxItemCanCreat() const {
  auto shown = std::ranges::count_if(places, [](const Ref<Node>& place) { return place->activeSelf(); });
  return shown >= std::min<long>(Kitchen::Quantity(upgradeByConfigName), static_cast<long>(places.size()));
}

void AutoCreatFoodInTime::DoWorking() {
  auto* timer = GetComponent<ShowFoodTimer>();
  if (isWorking_ || !timer) return;
  isWorking_ = true;
  timer->Play(timer->GetTimePlay(), {this, &AutoCreatFoodInTime::HandleFinish});
}

void AutoCreatFoodInTime::HandleFinish() {
  int quantity = Kitchen::Quantity(upgradeByConfigName);
  for (int i = 0; i < std::min(quantity, static_cast<int>(places.size())); ++i) {
    if (places[static_cast<size_t>(i)]->activeSelf()) continue;
    places[static_cast<size_t>(i)]->SetActive(true);
    break;
  }
  Present(GetComponent<ShowFoodTimer>()).ForceKill();
  // Has to be cleared before DoWorking, which returns while it is set. The timer is killed before
  // that too, or the kill would hit the new run.
  isWorking_ = false;
  if (!CheckMaxItemCanCreat()) DoWorking();
}
