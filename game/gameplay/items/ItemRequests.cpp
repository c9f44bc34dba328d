/*
 * Lets a pressed item act on a group of places it knows only by name. The press fires a request
 * with the group's name and the item's own itemFire_; the listener whose node has that name looks
 * for a suitable place, acts on it and fires a done event carrying the same itemFire_ back. Only
 * then does the pressed item hide, change its look or stop its timer, so a request that finds no
 * place costs it nothing. Ingredients and trays follow this same pattern with separate events.
 */
#include "game/gameplay/items/ItemRequests.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/gameplay/items/ShowFoodTimer.h"

COMPONENT(InteractToChangeState);
COMPONENT(ChangeStateItem);
COMPONENT(InteractToChangeStateListener);
COMPONENT(InteractToCreatOtherItem);
COMPONENT(InteractToCreatOtherItemListener);
COMPONENT(HideOtherItemWhenActive);

using GamePlay::ChangeStateItemData;

static bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

// --- ingredients

void InteractToChangeState::OnStart() {
  // This name has to be settled before the first press, as OnDone knows its answers by it. Items
  // that share a name would all take the same answer as theirs.
  itemFire_ = NameInRequests(checkMultiChild);
  EventManager::Subscribe(this, &InteractToChangeState::OnDone);
}

// Fills `offered` with the changes this item can make now. The list is also filled on some ways to
// false, so callers must go by the result. In state "done", with changeStateByCurrentAnim and the
// entries "done:bun>burger" and "burnt:bun>waste", only the first is offered. Without required
// states the whole list is offered, whatever that flag says.
bool InteractToChangeState::IsReady(std::vector<ChangeStateItemData>& offered) const {
  offered = listData;
  if (animRequireToChangeState.empty()) return true;
  std::string state = ItemState::Of(node());
  if (!Holds(animRequireToChangeState, state)) return false;
  if (!changeStateByCurrentAnim) return true;
  auto own = std::ranges::find(listData, state, &ChangeStateItemData::itemClickAnim);
  if (own == listData.end()) return false;
  offered = {*own};
  return true;
}

void InteractToChangeState::OnTouchButton() {
  // A new press drops the one still waiting, so quick presses start the delay over and ask once.
  tDelayClick_.Kill();
  if (timeDelayClick <= 0) return Ask();
  std::vector<ChangeStateItemData> offered;
  // An item that is not ready does not begin to wait. One without a target goes on, so that Ask
  // can log it.
  if (!itemTarget.empty() && !IsReady(offered)) return;
  tDelayClick_ = Kitchen::After(this, timeDelayClick, {this, &InteractToChangeState::Ask});
}

void InteractToChangeState::Ask() {
  if (itemTarget.empty()) return Log::Error("InteractToChangeState null item target in " + name());
  std::vector<ChangeStateItemData> offered;
  // Checked again because the state may have changed during the delay.
  if (IsReady(offered))
    EventManager::Fire(
        GamePlay::InteractToChangeOtherItemEvent{offered, itemTarget, showTimerWhenChangeState, itemFire_});
  ZoomFx();
}

void InteractToChangeState::OnDone(GamePlay::ChangeStateDoneEvent event) {
  // Each subscribed ingredient hears each answer and has to pass over those meant for others.
  if (event.itemCreatFrom != itemFire_) return;
  if (hideItemWhenChangeState)
    node().SetActive(false);
  else if (playAnimWhenChangeStateDone)
    ItemState::SetUsed(node(), upgradeByConfig, animData);
  if (auto* timer = GetComponent<ShowFoodTimer>(); timer && !ignoreKillTimer) timer->ForceKill();
  if (itemHideWhenChangeState) itemHideWhenChangeState->SetActive(false);
}

void ChangeStateItem::ChangeItemTo(const std::string& animTo, bool showTimer) {
  auto* cycle = GetComponent<ShowTimerWhenChangeState>();
  // With pictures, without a timer or without a cycle the new state is set right here. Otherwise
  // it is handed to the cycle, which must have it before DoWorking starts.
  if (GetComponent<CollectionItem>() || !showTimer || !cycle) {
    ItemState::Set(node(), animTo);
    // A place made of pictures cooks on when it has a timer of its own.
    if (showTimer && cycle) cycle->DoWorking();
    return;
  }
  cycle->SetUpAnimStart(animTo);
  cycle->DoWorking();
}

void InteractToChangeStateListener::OnStart() {
  EventManager::Subscribe(this, &InteractToChangeStateListener::OnAction);
}

void InteractToChangeStateListener::OnAction(GamePlay::InteractToChangeOtherItemEvent event) {
  auto* places = GetComponent<ActiveChildByUpgrade>();
  if (event.itemListener != name() || !places) return;
  int quantity = places->Quantity(), index = 0;
  for (const Ref<Node>& place : places->listObject) {
    auto* item = place->GetComponent<ChangeStateItem>();
    if (!item) continue;
    // Hidden places count towards the quantity too: with quantity 2 a third place is never
    // reached, even if the first is hidden and the second does not match.
    if (index++ >= quantity) return;
    if (!place->activeSelf()) continue;
    auto change = std::ranges::find(event.listData, item->GetCurrentState(), &ChangeStateItemData::stateFrom);
    if (change == event.listData.end()) continue;
    item->ChangeItemTo(change->stateTo, event.showTimerWhenChangeState);
    // One request changes one place; without a match no answer is sent.
    return EventManager::Fire(GamePlay::ChangeStateDoneEvent{event.itemFire});
  }
}

// --- trays

void InteractToCreatOtherItem::OnStart() {
  itemFire_ = NameInRequests(checkMultiChild);
  EventManager::Subscribe(this, &InteractToCreatOtherItem::OnCreatDone);
}

void InteractToCreatOtherItem::OnTouchButton() {
  ZoomFx();
  std::string state = ItemState::Of(node());
  // Once states are required, an item without a state is refused as well. The zoom above plays
  // either way.
  if (!currentAnimRequire.empty() && (state.empty() || !Holds(currentAnimRequire, state))) return;
  EventManager::Fire(GamePlay::InteractToCreatOtherItemEvent{itemTarget, itemFire_});
}

void InteractToCreatOtherItem::OnCreatDone(GamePlay::CreatItemDoneEvent event) {
  if (event.itemCreatFrom != itemFire_) return;
  if (hideWhenCreatDone)
    node().SetActive(false);
  else if (playAnimWhenCreatDone)
    ItemState::SetUsed(node(), upgradeByConfig, animData);
  if (auto* timer = GetComponent<ShowFoodTimer>()) timer->ForceKill();
}

void InteractToCreatOtherItemListener::OnStart() {
  EventManager::Subscribe(this, &InteractToCreatOtherItemListener::OnAction);
}

void InteractToCreatOtherItemListener::OnAction(GamePlay::InteractToCreatOtherItemEvent event) {
  auto* places = GetComponent<ActiveChildByUpgrade>();
  if (event.itemListener != name() || !places) return;
  // The quantity may be larger than the group, so it is cut to the list's size before indexing.
  int quantity = std::min(places->Quantity(), static_cast<int>(places->listObject.size()));
  for (int i = 0; i < quantity; ++i) {
    Node& place = *places->listObject[static_cast<size_t>(i)];
    if (place.activeSelf()) continue;
    place.SetActive(true);
    // Sent for each place filled: with creatMultiChild and two free places the tray gets two
    // answers, so OnCreatDone must bear being called repeatedly.
    EventManager::Fire(GamePlay::CreatItemDoneEvent{event.itemFire});
    if (!creatMultiChild) return;
  }
}
