#include "game/gameplay/items/InteractToServe.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/device/AudioManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/ItemProducers.h"
#include "game/gameplay/items/ShowFoodTimer.h"
#include "game/level_screens/hud/EffectManager.h"

COMPONENT(InteractToServe);
COMPONENT(InteractToServeDrink);
COMPONENT(InteractToTrash);

using GamePlay::GamePlayManager;

ServeData ServeData::FromText(std::string_view text) {
  size_t at = text.find('=');
  if (at == text.npos) return {"", std::string(text)};
  return {std::string(text.substr(0, at)), std::string(text.substr(at + 1))};
}

bool Serving::Serve(const std::string& foodName, const Node& from) {
  CustomerManager* customers = CustomerManager::Instance();
  CustomerController* customer =
      customers && !foodName.empty() ? customers->GetFirstCusOrderWithFood(foodName) : nullptr;
  if (!customer) return false;
  Vec3 start = from.WorldPosition(), place = customer->SetStatusServeDone(foodName);
  if (EffectManager::Instance()) EffectManager::Instance()->CreatFoodServe(foodName, start, place);
  return true;
}

// --- dishes

void InteractToServe::OnEnable() {
  InteractItemBase::OnEnable();
  EventManager::Subscribe(this, &InteractToServe::OnBubble);
  EventManager::Subscribe(this, &InteractToServe::OnCooked);
}
void InteractToServe::OnDisable() {
  InteractItemBase::OnDisable();
  EventManager::Unsubscribe(this, &InteractToServe::OnBubble);
  EventManager::Unsubscribe(this, &InteractToServe::OnCooked);
  // What is hidden was served or thrown away; it must not be served once more.
  tDelayServe.Kill();
  tDelayServeBubble.Kill();
}

std::string InteractToServe::FoodNow() const {
  std::string state = ItemState::Of(node());
  for (const ServeData& data : serveDatas)
    if (state.empty() || data.currentState.empty() || data.currentState == state) return data.foodName;
  return "";
}

void InteractToServe::OnTouchButton() {
  tDelayServe.Kill();
  tDelayServeBubble.Kill();
  if (Serving::Serve(FoodNow(), node())) {
    if (hideWhenServe)
      node().SetActive(false);
    else if (playAnimWhenServe)
      ItemState::SetUsed(node(), upgradeByConfig, animData);
    if (auto* timer = GetComponent<ShowFoodTimer>()) timer->ForceKill();
    if (itemHideWhenServe) itemHideWhenServe->SetActive(false);
  }
  ZoomFx();
}

void InteractToServe::OnTouchButtonDelay() {
  if (!Kitchen::CanAutoServe()) return;
  tDelayServe.Kill();
  tDelayServe = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFood,
                               {this, &InteractToServe::OnTouchButton});
}
void InteractToServe::ServeLater() {
  if (!Kitchen::CanAutoServe() || tDelayServeBubble.IsAlive()) return;
  tDelayServeBubble = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFoodBubbleShow,
                                     {this, &InteractToServe::OnTouchButton});
}

void InteractToServe::OnPauseGame() {
  tDelayServe.Pause();
  tDelayServeBubble.Kill();  // going on asks again
}
void InteractToServe::OnUnPause() {
  if (tDelayServe.IsAlive())
    tDelayServe.Play();
  else
    OnTouchButtonDelay();
}
void InteractToServe::OnResetLevel() {
  tDelayServe.Kill();
  tDelayServeBubble.Kill();
}

// --- drinks

void InteractToServeDrink::OnStart() {
  EventManager::Subscribe(this, &InteractToServeDrink::OnBubble);
  EventManager::Subscribe(this, &InteractToServeDrink::OnFilled);
}

void InteractToServeDrink::OnTouchButton() {
  ZoomFx();
  auto glass =
      std::ranges::find_if(listDrinkObject, [](const Ref<Node>& drink) { return drink->activeSelf(); });
  if (glass == listDrinkObject.end() || !Serving::Serve(currentFood, **glass)) return;
  if (hideWhenServe) (*glass)->SetActive(false);
  if (drinkMachine) drinkMachine->DoWorking();
}

void InteractToServeDrink::ClickButtonByChild() {
  tDelayServe.Kill();
  Sequence offers(this);
  for (size_t i = 0; i < listDrinkObject.size(); ++i)
    if (listDrinkObject[i]->activeSelf())
      offers.Wait(static_cast<float>(i) * 0.01f).Call({this, &InteractToServeDrink::OnTouchButton});
  offers.AsTween().UseRealTime();
}

void InteractToServeDrink::OnBubble(GamePlay::BubbleCusShowEvent) {
  if (!Kitchen::CanAutoServe() || tDelayServe.IsAlive()) return;
  tDelayServe = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFoodBubbleShow,
                               {this, &InteractToServeDrink::ClickButtonByChild});
}
void InteractToServeDrink::OnFilled(GamePlay::CreatFoodDoneEvent event) {
  if (event.foodName == currentFood && Kitchen::CanAutoServe()) ClickButtonByChild();
}
void InteractToServeDrink::OnUnPause() {
  if (tDelayServe.IsAlive())
    tDelayServe.Play();
  else if (Kitchen::CanAutoServe())
    ClickButtonByChild();
}

// --- trash

void InteractToTrash::OnDoubleClickButton() {
  if (!animRequireToTrash.empty() &&
      std::ranges::find(animRequireToTrash, ItemState::Of(node())) == animRequireToTrash.end())
    return;
  Vec3 place = node().WorldPosition();
  // What is gone cannot burn any more.
  if (auto* timer = GetComponent<ShowFoodTimer>()) {
    timer->ForceKill();
    timer->HideSmokeBurn();  // a pot stays where it is
  }
  if (hideWhenTrash)
    node().SetActive(false);
  else if (playAnimWhenTrash && !animRequireToTrash.empty())
    ItemState::SetUsed(node(), upgradeByConfig, animData);
  if (trashAnim) {
    trashAnim->SetActive(false);
    trashAnim->SetActive(true);
  }
  if (itemHideWhenTrash) itemHideWhenTrash->SetActive(false);
  if (GamePlayManager* level = GamePlayManager::Instance()) {
    level->SetPosFocusTutNSC(place);
    level->HandleTrashItem();
  }
  AudioManager::Instance().PlayAudio("trash");  // also where it ends the level, which falls silent
}
