/*
 * Gives dishes and drinks to customers, by a tap or by itself, and throws food into the bin. Taps
 * and delayed serving both lead to Serving::Serve, which looks for a customer, marks the order as
 * served and sends the food on its way; only when it returns true does an item hide or empty
 * itself. Order bubbles and finished food start the serving without a tap, as long as
 * Kitchen::CanAutoServe allows it. Throwing away is a separate component that answers a double
 * click and does not ask for customers.
 */
#include "game/gameplay/items/InteractToServe.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/ItemProducers.h"
#include "game/gameplay/items/ShowFoodTimer.h"
#include "game/level_screens/hud/EffectManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(InteractToServe);
COMPONENT(InteractToServeDrink);
COMPONENT(TrashBin);
COMPONENT(InteractToTrash);

using GamePlay::GamePlayManager;

// Only the first '=' divides the text. "full=burger" gives the state "full" and the dish "burger";
// plain "burger" leaves the state empty, which FoodNow accepts for any state of the item.
ServeData ServeData::FromText(std::string_view text) {
  size_t at = text.find('=');
  if (at == text.npos) return {"", std::string(text)};
  return {std::string(text.substr(0, at)), std::string(text.substr(at + 1))};
}

// An empty name, as FoodNow returns it for a state that is no dish, ends in false without a search
// for customers.
bool Serving::Serve(const std::string& foodName, const Node& from) {
  CustomerManager* customers = CustomerManager::Instance();
  CustomerController* customer =
      customers && !foodName.empty() ? customers->GetFirstCusOrderWithFood(foodName) : nullptr;
  if (!customer) return false;
  // SetStatusServeDone both settles the order and tells where the food has to fly. Without an
  // EffectManager the flight is left out, but the food still counts as served.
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
  tDelayServe_.Kill();
  tDelayServeBubble_.Kill();
}

// The first fitting entry wins, so one without a state hides all that follow it. An item that has
// no state itself gives the dish of the first entry.
std::string InteractToServe::FoodNow() const {
  std::string state = ItemState::Of(node());
  for (const ServeData& data : serveDatas)
    if (state.empty() || data.currentState.empty() || data.currentState == state) return data.foodName;
  return "";
}

bool InteractToServe::Serve() {
  // Both waits end with this attempt, whether it succeeds or not; otherwise one of them could
  // offer the dish a second time.
  tDelayServe_.Kill();
  tDelayServeBubble_.Kill();
  if (!Serving::Serve(FoodNow(), node())) return false;
  if (hideWhenServe)
    node().SetActive(false);
  else if (playAnimWhenServe)
    ItemState::SetUsed(node(), upgradeByConfig, animData);
  // The food is gone, so its timer must not run on for an item that was emptied but stays in
  // place.
  if (auto* timer = GetComponent<ShowFoodTimer>()) timer->ForceKill();
  if (itemHideWhenServe) itemHideWhenServe->SetActive(false);
  return true;
}

// What nobody wants stays, and shows that it was touched: otherwise one taps again, and throws it away.
void InteractToServe::OnTouchButton() {
  if (!Serve()) ZoomFx();
}

void InteractToServe::OnTouchButtonDelay() {
  if (!Kitchen::CanAutoServe()) return;
  // Each call starts the wait from the beginning, unlike ServeLater.
  tDelayServe_.Kill();
  tDelayServe_ = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFood,
                                {this, &InteractToServe::ServeByItself});
}
// A wait that is already running is kept, so that a stream of new orders cannot push the serving
// back again and again.
void InteractToServe::ServeLater() {
  if (!Kitchen::CanAutoServe() || tDelayServeBubble_.IsAlive()) return;
  tDelayServeBubble_ = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFoodBubbleShow,
                                      {this, &InteractToServe::ServeByItself});
}

void InteractToServe::OnPauseGame() {
  tDelayServe_.Pause();
  tDelayServeBubble_.Kill();  // going on asks again
}
void InteractToServe::OnUnPause() {
  // The wait begun by a bubble was killed at the pause, so unless the other one is still alive a
  // new wait begins here.
  if (tDelayServe_.IsAlive())
    tDelayServe_.Play();
  else
    OnTouchButtonDelay();
}
void InteractToServe::OnResetLevel() {
  tDelayServe_.Kill();
  tDelayServeBubble_.Kill();
}

// --- drinks

void InteractToServeDrink::OnStart() {
  EventManager::Subscribe(this, &InteractToServeDrink::OnBubble);
  EventManager::Subscribe(this, &InteractToServeDrink::OnFilled);
}

void InteractToServeDrink::OnTouchButton() {
  ZoomFx();
  // Only the first active glass in the list is offered, and the machine is set to work only after
  // a customer has taken it.
  auto glass =
      std::ranges::find_if(listDrinkObject, [](const Ref<Node>& drink) { return drink->activeSelf(); });
  if (glass == listDrinkObject.end() || !Serving::Serve(currentFood, **glass)) return;
  // The next call looks for the first active glass again, so the one just served has to be out of
  // its sight.
  if (hideWhenServe) (*glass)->SetActive(false);
  if (drinkMachine) drinkMachine->DoWorking();
}

// Makes one offer for each glass that is full now; the waits put in for glasses 0, 1 and 2 are 0,
// 0.01 and 0.02 seconds. OnTouchButton picks the first active glass anew each time, so what counts
// is the number of offers, not which glass caused them.
void InteractToServeDrink::ClickButtonByChild() {
  tDelayServe_.Kill();
  Sequence offers(this);
  for (size_t i = 0; i < listDrinkObject.size(); ++i)
    if (listDrinkObject[i]->activeSelf())
      offers.Wait(static_cast<float>(i) * 0.01f).Call({this, &InteractToServeDrink::OnTouchButton});
  offers.AsTween().UseRealTime();
}

void InteractToServeDrink::OnBubble(GamePlay::BubbleCusShowEvent) {
  if (!Kitchen::CanAutoServe() || tDelayServe_.IsAlive()) return;
  tDelayServe_ = Kitchen::After(this, TableGlobal::Get().timeDelayAutoServeFoodBubbleShow,
                                {this, &InteractToServeDrink::ClickButtonByChild});
}
void InteractToServeDrink::OnFilled(GamePlay::CreatFoodDoneEvent event) {
  if (event.foodName == currentFood && Kitchen::CanAutoServe()) ClickButtonByChild();
}
void InteractToServeDrink::OnUnPause() {
  if (tDelayServe_.IsAlive())
    tDelayServe_.Play();
  else if (Kitchen::CanAutoServe())
    ClickButtonByChild();
}

// --- trash

static std::vector<Ref<Node>> PicturesOf(const Node& item) {
  std::vector<Ref<Node>> pictures;
  for (Node* part : item.children())
    if (part->activeSelf() && !part->GetComponent<TimerItem>() && !part->GetInChildren<Image>(false).empty())
      pictures.push_back(part);
  return pictures;
}

// An upgrade's picture has no name by which the copy would find it again.
static void Copy(const Node& picture, Node& into) {
  Node* copy = World::Instantiate(picture, &into);
  copy->SetActive(true);
  // The copy has the same tree as its original, so both lists hold the images in the same order
  // and one index fits both.
  std::vector<Image*> from = picture.GetInChildren<Image>(), to = copy->GetInChildren<Image>();
  for (size_t i = 0; i < to.size(); ++i) to[i]->SetSprite(from[i]->GetSprite());
}

void TrashBin::Take(const Node& thing, const std::vector<Ref<Node>>& pictures) {
  constexpr float kSeconds = 0.35f, kSmall = 0.35f, kTurn = -160;
  // The copies hang on a node of their own beside the bin, so the item may be hidden or used again
  // while they fly.
  Ref<Node> flying = Node::Create("thrown", node().parent());
  flying->SetWorldPosition(thing.WorldPosition());
  for (const Ref<Node>& picture : pictures) Copy(*picture, *flying);
  Tween::Rotate(flying.Get(), {0, 0, kTurn}, kSeconds).UseRealTime();
  Tween::Scale(flying.Get(), kSmall, kSeconds).UseRealTime();
  // Turning, shrinking and moving all take 0.35 seconds, so the node can be destroyed when the
  // move is complete.
  Tween::Move(flying.Get(), node().WorldPosition(), kSeconds)
      .UseRealTime()
      .OnComplete({this, [this, flying] {
                     World::Destroy(flying);
                     Kitchen::Pulse(node(), {1, 1, 1});
                   }});
}

void InteractToTrash::OnDoubleClickButton() {
  if (!animRequireToTrash.empty() &&
      std::ranges::find(animRequireToTrash, ItemState::Of(node())) == animRequireToTrash.end())
    return;
  // Place and pictures are noted before anything below changes the item: PicturesOf skips inactive
  // children and would miss those that have just been switched off.
  Vec3 place = node().WorldPosition();
  std::vector<Ref<Node>> pictures = PicturesOf(node());
  // What is gone cannot burn any more.
  if (auto* timer = GetComponent<ShowFoodTimer>()) {
    timer->ForceKill();
    timer->HideSmokeBurn();  // a pot stays where it is
  }
  if (hideWhenTrash)
    node().SetActive(false);
  else if (playAnimWhenTrash && !animRequireToTrash.empty())
    ItemState::SetUsed(node(), upgradeByConfig, animData);
  // Only what has vanished flies: all pictures if the item itself was hidden, else those that its
  // used state has switched off.
  if (trashAnim) {
    // A pot or a glass stays where it is.
    if (node().activeSelf())
      std::erase_if(pictures, [](const Ref<Node>& picture) { return picture->activeSelf(); });
    trashAnim->Take(node(), pictures);
  }
  if (itemHideWhenTrash) itemHideWhenTrash->SetActive(false);
  if (GamePlayManager* level = GamePlayManager::Instance()) {
    level->SetPosFocusTutNSC(place);
    level->HandleTrashItem();
  }
  AudioManager::Instance().PlayAudio("trash");  // also where it ends the level, which falls silent
}
