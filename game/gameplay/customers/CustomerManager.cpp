/*
 * Runs the pool of customers and the places at the counter. FillPool builds the customers one
 * frame end after enabling and leaves them inactive; CreateCus and CreateCusTut reserve a place,
 * pick an inactive customer and pass it to Enter. The customer gives its place back through
 * FreePosOrder when it goes, and becomes available again once its node is inactive. The queries at
 * the end look for whom to serve next, going by the patience shown in each bubble.
 */
#include "game/gameplay/customers/CustomerManager.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"

COMPONENT(CustomerManager);

using GamePlay::GamePlayManager;

// Doors and places may hang elsewhere in the kitchen than the customers do.
static Vec3 PlaceUnder(const Node& parent, const Node& place) {
  // Goes through world space to the parent's own coordinates; depth is dropped and set to 0.
  Vec2 local = parent.WorldMatrix().Inverse() * place.WorldPosition();
  return {local.x, local.y, 0};
}

void CustomerManager::OnEnable() {
  // Filled only the first time, so enabling again does not free places that are in use.
  if (isTaken_.empty()) FreeAllPos();
  StartRoutine(FillPool());
}

void CustomerManager::OnStart() {
  // Just out of sight, however wide the kitchen is drawn.
  for (size_t i = 0; i < listStartPos.size() && i < 2; ++i)
    listStartPos[i]->SetLocalPosition({i == 0 ? -13.f : 13.f, listStartPos[i]->LocalPosition().y, 0});
}

// Starts at the present size of the pool, so a second run over a full pool adds nothing.
Routine CustomerManager::FillPool() {
  co_await EndOfFrame();
  // A template that is missing is left out; the others will do.
  for (size_t i = listCustomer.size(); i < listCustomerName.size(); ++i) {
    if (CustomerController* customer = Make(listCustomerName[i])) {
      // Make has already appended the customer, hence the minus one: the first is customer0.
      customer->node().name = "customer" + std::to_string(listCustomer.size() - 1);
      customer->node().SetActive(false);
    }
  }
  isPoolDone_ = true;
}

// Gives null if the template cannot be loaded or carries no CustomerController; only a real
// customer joins the pool.
CustomerController* CustomerManager::Make(const std::string& name) {
  const Node* source = GamePlay::ResourceManager::Instance().LoadPlayer(name);
  if (!source) return nullptr;
  Node* made = World::Instantiate(*source, &node());
  made->SetScale(1);
  auto* customer = made->GetComponent<CustomerController>();
  if (customer) listCustomer.push_back(customer);
  return customer;
}

// Reserves the lowest free place: with the first and third taken it returns 1. A full counter
// gives -1.
int CustomerManager::TakePosition() {
  for (size_t i = 0; i < isTaken_.size(); ++i) {
    if (isTaken_[i]) continue;
    isTaken_[i] = true;
    return static_cast<int>(i);
  }
  return -1;
}

void CustomerManager::Enter(CustomerController& customer, Vec3 start, FoodOrder order, int position) {
  // Place and activation come before SetUpCus, which starts the walk and the animation.
  customer.node().SetLocalPosition(start);
  customer.node().SetActive(true);
  customer.SetUpCus(std::move(order), position, --currentLayer);
}

void CustomerManager::CreateCus() {
  // Reserved first, so a full counter costs neither an order nor a count.
  int position = TakePosition();
  if (position < 0) return;
  std::vector<CustomerController*> waiting;
  for (const auto& customer : listCustomer)
    if (!customer->node().activeSelf()) waiting.push_back(customer.Get());
  // A random idle customer is preferred; a new one is built only when everybody in the pool is
  // out.
  CustomerController* customer =
      !waiting.empty() ? waiting[Random::Range(0, static_cast<int>(waiting.size()))]
      : listCustomerName.empty()
          ? nullptr
          : Make(listCustomerName[Random::Range(0, static_cast<int>(listCustomerName.size()))]);
  // Nobody could be found, so the place goes back, or it would stay blocked.
  if (!customer) return FreePosOrder(position);
  FoodOrder order = GamePlayManager::Instance()->GenerateFoodOrder();
  ++GamePlayManager::Instance()->countCusCreat;
  Enter(*customer, GetGoOutPos(), std::move(order), position);
}

void CustomerManager::CreateCusTut(const Node& door, int place, FoodOrder order) {
  // The wanted place is used if it exists and is free, otherwise the first free one.
  bool isFree =
      place >= 0 && place < static_cast<int>(isTaken_.size()) && !isTaken_[static_cast<size_t>(place)];
  int position = isFree ? place : TakePosition();
  if (position < 0) return;
  isTaken_[static_cast<size_t>(position)] = true;
  // Takes the first idle customer and builds none; countCusCreat is left as it is.
  for (const auto& customer : listCustomer) {
    if (customer->node().activeSelf()) continue;
    Enter(*customer, PlaceUnder(node(), door), std::move(order), position);
    // Holds for this visit only, as DestroyCus clears it.
    customer->isCusTut = true;
    return;
  }
  FreePosOrder(position);
}

void CustomerManager::HideAllCus() {
  for (const auto& customer : listCustomer) {
    // The parent is restored before the position, because startPos is a local position.
    customer->node().SetParent(&node());
    customer->SetToDefaultPos();
    customer->DestroyCus();
  }
  currentLayer = 1;
  FreeAllPos();
}

// An order is handed over on entry, so those still walking in count; one that is served or missed
// has an empty list and does not, even while it walks out.
int CustomerManager::CountGuests() const {
  return static_cast<int>(std::ranges::count_if(listCustomer, [](const Ref<CustomerController>& customer) {
    return customer->node().activeSelf() && !customer->IsNotHaveFood();
  }));
}

bool CustomerManager::AreAllServed() {
  const GamePlayManager& running = *GamePlayManager::Instance();
  const LevelData& level = running.currentLevelData;
  // Endless and timed levels have no fixed number of guests and never end this way. With num_cus
  // at 10, the tenth must have come in and nobody may want anything.
  return !GamePlayManager::IsEndless() && !GamePlay::APIManager::IsLevelTime(level) &&
         running.countCusCreat >= level.num_cus && Instance() && Instance()->CountGuests() == 0;
}

std::vector<CustomerController*> CustomerManager::GetListCusOrder() const {
  std::vector<CustomerController*> servable;
  for (const auto& customer : listCustomer)
    if (customer->node().activeSelf() && customer->bubble->CanServe()) servable.push_back(customer.Get());
  return servable;
}

// Compares the filled part of the bar, not seconds. On a tie the earlier in the list stays: of
// 0.8, 0.3 and 0.3 the second wins. Null if nobody matches.
template <class Match>
CustomerController* CustomerManager::LeastPatient(const Match& match) const {
  CustomerController* least = nullptr;
  for (CustomerController* customer : GetListCusOrder())
    if (match(*customer) && (!least || customer->bubble->Patience() < least->bubble->Patience()))
      least = customer;
  return least;
}
CustomerController* CustomerManager::GetCusMinTimeOrder() const {
  return LeastPatient([](const CustomerController&) { return true; });
}
// First means the least patient of those who still want this dish.
CustomerController* CustomerManager::GetFirstCusOrderWithFood(const std::string& food) const {
  return LeastPatient([&](const CustomerController& customer) {
    return std::ranges::find(customer.dataBaseFood, food) != customer.dataBaseFood.end();
  });
}

Vec3 CustomerManager::GetPosOrder(int index) const {
  // An index outside the list throws here, unlike in FreePosOrder, which ignores it.
  return PlaceUnder(node(), *posOrder.at(static_cast<size_t>(index)));
}
void CustomerManager::FreePosOrder(int index) {
  if (index >= 0 && index < static_cast<int>(isTaken_.size())) isTaken_[static_cast<size_t>(index)] = false;
}
Vec3 CustomerManager::GetGoOutPos() const {
  // Without doors, customers come and go at the left edge, where OnStart would put the first door.
  if (listStartPos.empty()) return {-13, 0, 0};
  return PlaceUnder(node(), *listStartPos[Random::Range(0, static_cast<int>(listStartPos.size()))]);
}
