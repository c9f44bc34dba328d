/*
 * Gives kitchen items named states and reads the short texts that describe them. An item shows its
 * state either as a CollectionItem, which switches child nodes on and off, or as a
 * SkeletonController, which plays an animation; ItemState hides the difference from its callers
 * and prefers the collection where a node has both. StateFlow holds the steps from one state to
 * the next, and GoOn looks up the current state there and moves the item one step on. The FromText
 * functions turn the configured texts into the entries these lookups search.
 */
#include "game/gameplay/items/ItemState.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "game/gameplay/ChangeStateItemData.h"
#include "game/gameplay/items/InteractToServe.h"
#include "game/gameplay/items/Kitchen.h"
#include "game/gameplay/items/StateFlow.h"

COMPONENT(CollectionItem);
COMPONENT(SkeletonController);
COMPONENT(StateFlow);

// Two words around a sign; throws where it is missing.
static std::pair<std::string, std::string> Split(std::string_view text, char sign) {
  // Cuts at the first sign only, so "2=1.5:-0.4" split at '=' gives "2" and "1.5:-0.4".
  size_t at = text.find(sign);
  if (at == text.npos) throw JsonError(std::string("needs a ") + sign + ": " + std::string(text));
  return {std::string(text.substr(0, at)), std::string(text.substr(at + 1))};
}

GamePlay::ChangeStateItemData GamePlay::ChangeStateItemData::FromText(std::string_view text) {
  ChangeStateItemData data;
  // The part before the colon is optional: "ham:bun>burger" gives itemClickAnim "ham", stateFrom
  // "bun" and stateTo "burger", while "bun>burger" leaves itemClickAnim at its default.
  if (text.find(':') != text.npos) {
    auto [clicked, rest] = Split(text, ':');
    data = FromText(rest);
    data.itemClickAnim = clicked;
    return data;
  }
  std::tie(data.stateFrom, data.stateTo) = Split(text, '>');
  return data;
}

FlowData FlowData::FromText(std::string_view text) {
  FlowData data;
  data.canGoToBurn = text.ends_with("!");
  // The mark must go before the split, or "raw>done!" would lead to a state called "done!".
  if (data.canGoToBurn) text.remove_suffix(1);
  std::tie(data.animStart, data.animTo) = Split(text, '>');
  return data;
}

CollectionItemData CollectionItemData::FromText(std::string_view text) {
  auto [state, items] = Split(text, '=');
  CollectionItemData data{state, {}};
  // "full=bun+ham" becomes the state "full" with the items "bun" and "ham".
  std::ranges::replace(items, '+', ' ');
  data.items = SplitWords(items);
  return data;
}

AnimByUpgradeInfor AnimByUpgradeInfor::FromText(std::string_view text) {
  auto [level, anim] = Split(text, '=');
  return {ParseValue<int>(level), anim};
}

// Gives the first step that starts from this state, or null where the flow ends. The pointer leads
// into `flow` and holds only while that list is unchanged.
const FlowData* StateFlow::GetFlowData(const std::string& startAnim) const {
  auto found = std::ranges::find(flow, startAnim, &FlowData::animStart);
  return found == flow.end() ? nullptr : &*found;
}
const FlowData* StateFlow::GetFlowDataBefore(const std::string& endAnim) const {
  auto found = std::ranges::find(flow, endAnim, &FlowData::animTo);
  return found == flow.end() ? nullptr : &*found;
}

void CollectionItem::OnCreate() {
  startScale_ = node().Scale();
  for (const CollectionItemData& state : states) {
    // Each state gets a group, even an empty one, because SetAnim finds the group by the state's
    // position in `states`. The two lists must keep the same order.
    std::vector<Ref<Node>>& group = shown_.emplace_back();
    for (const std::string& name : state.items) {
      if (Node* item = node().Find(name))
        group.push_back(item);
      else
        Log::Error(node().Path() + ": state " + state.stateName + " shows " + name + ", which is not there");
    }
  }
}

void CollectionItem::HideAllState() {
  for (auto& group : shown_)
    for (Ref<Node>& item : group)
      if (item) item->SetActive(false);
}

void CollectionItem::SetAnim(const std::string& anim) {
  // Everything is hidden first, so that an item belonging to both the old and the new state ends
  // up shown.
  HideAllState();
  auto found = std::ranges::find(states, anim, &CollectionItemData::stateName);
  // For an unknown name nothing is shown and currentAnim keeps its last value.
  if (found == states.end()) return;
  currentAnim = anim;
  for (Ref<Node>& item : shown_[static_cast<size_t>(found - states.begin())])
    if (item) item->SetActive(true);
  // Stands after currentAnim is set, since ItemState::Of reads a collection's state from there.
  if (Kitchen::CanAutoServe())
    if (auto* serve = GetComponent<InteractToServe>()) serve->OnTouchButtonDelay();
  if (zoomFxWhenSetAnim) ZoomFx();
}

void CollectionItem::ZoomFx() {
  mySequence_.Kill();
  // Passes the scale kept at creation, not the present one, which a pulse killed halfway may have
  // left changed.
  mySequence_ = Kitchen::Pulse(node(), startScale_);
}

void CollectionItem::Reset() {
  currentAnim.clear();
  mySequence_.Kill();
}

bool SkeletonController::CheckToSetSkeleton() {
  if (!skeAnimation) skeAnimation = GetComponent<Puppet>();
  if (!skeAnimation) Log::Error("item " + name() + " not have skeleton animation");
  return static_cast<bool>(skeAnimation);
}

void SkeletonController::SetAnim(const std::string& anim) {
  if (!CheckToSetSkeleton()) return;
  // Takes up the speed that Pause put aside and leaves 1 for the next time, so a stretch from
  // PlayAnim does not carry over into later animations.
  skeAnimation->timeScale = std::exchange(previousTimeScale_, 1.f);
  skeAnimation->Play(anim, false);
}

void SkeletonController::PlayAnim(const std::string& anim, float seconds) {
  if (seconds <= 0) return SetAnim(anim);
  if (!CheckToSetSkeleton()) return;
  skeAnimation->Play(anim, skeAnimation->loop);
  // Fits one pass of the animation into the given time: 2 seconds of animation over 4 seconds run
  // at speed 0.5. SetAnim has taken times of 0 or less before this division.
  skeAnimation->timeScale = skeAnimation->Duration(anim) / seconds;
}

void SkeletonController::Pause() {
  // A second Pause must not store the 0, or UnPause would leave the skeleton standing still.
  if (!CheckToSetSkeleton() || skeAnimation->timeScale == 0) return;
  previousTimeScale_ = skeAnimation->timeScale;
  skeAnimation->timeScale = 0;
}
void SkeletonController::UnPause() {
  // Belongs after a Pause: without one it would replace a stretched speed with the stored value.
  if (CheckToSetSkeleton()) skeAnimation->timeScale = std::exchange(previousTimeScale_, 1.f);
}

bool ItemState::Has(const Node& item) {
  return item.GetComponent<CollectionItem>() || item.GetComponent<SkeletonController>();
}

// Empty if the item has neither kind of look, or if its collection has been reset and not set
// since.
std::string ItemState::Of(const Node& item) {
  if (auto* collection = item.GetComponent<CollectionItem>()) return collection->currentAnim;
  auto* skeleton = item.GetComponent<SkeletonController>();
  return skeleton ? skeleton->GetCurrentAnim() : "";
}

void ItemState::Set(Node& item, const std::string& anim) {
  if (auto* collection = item.GetComponent<CollectionItem>()) return collection->SetAnim(anim);
  if (auto* skeleton = item.GetComponent<SkeletonController>()) skeleton->SetAnim(anim);
}

void ItemState::GoOn(Node& item, float seconds) {
  auto* flow = item.GetComponent<StateFlow>();
  const FlowData* step = flow ? flow->GetFlowData(Of(item)) : nullptr;
  if (!step) return;
  auto* skeleton = item.GetComponent<SkeletonController>();
  // Only a skeleton can spread the step over the seconds; a collection changes at once. Without a
  // flow, or at its last state, the item stays as it is.
  if (skeleton && !item.GetComponent<CollectionItem>())
    skeleton->PlayAnim(step->animTo, seconds);
  else
    Set(item, step->animTo);
}

const AnimByUpgradeInfor* ItemState::ForLevel(const std::vector<AnimByUpgradeInfor>& data,
                                              const std::string& config) {
  // The level must match exactly: with entries for 1 and 3, level 2 gives null and not the entry
  // for 1. The result points into `data`, so the list has to outlive it.
  auto found = std::ranges::find(data, Kitchen::UpgradeLevel(config), &AnimByUpgradeInfor::upgradeLevel);
  return found == data.end() ? nullptr : &*found;
}

void ItemState::SetUsed(Node& item, const std::string& config,
                        const std::vector<AnimByUpgradeInfor>& animData) {
  // Without an entry for the level the item keeps its look and the gap is logged.
  if (auto* found = ForLevel(animData, config)) return Set(item, found->anim);
  Log::Error("null anim upgradeLevel " + std::to_string(Kitchen::UpgradeLevel(config)) + " this.name " +
             item.name);
}
