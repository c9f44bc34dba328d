#include "tools/robot/hands/Robot.h"

#include <algorithm>

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Stage.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/Drinks.h"
#include "game/gameplay/items/InteractToServe.h"
#include "game/gameplay/items/ItemProducers.h"
#include "game/gameplay/items/ItemRequests.h"
#include "game/gameplay/items/ShowFoodTimer.h"

using GamePlay::GamePlayManager;

namespace {

constexpr const char* kFree = "";
constexpr const char* kThere = "*";  // a thing that has no states

// What the player sees in a place.
std::string Seen(const Node& place) {
  if (!place.activeSelf()) return kFree;
  std::string state = ItemState::Of(place);
  return state.empty() ? kThere : state;
}

// How a thing looks when it is put out.
std::string FirstState(const Node& place) {
  if (auto* start = place.GetComponent<StartAnimationOnCreate>())
    for (const AnimByUpgradeInfor& data : start->data)
      if (data.upgradeLevel == Kitchen::UpgradeLevel(start->upgradeByConfig)) return data.anim;
  return kThere;
}

// Locked things are squeezed to nothing.
bool IsInSight(const Node& node) {
  for (const Node* above = &node; above; above = above->parent())
    if (above->Scale().x == 0) return false;
  return true;
}

TouchArea* AreaOf(const InteractItemBase& item) { return item.touchArea.Get(); }
Node& Root() { return *GamePlayManager::Instance()->objGamePlay; }

template <class T>
std::vector<T*> All() {
  std::vector<T*> found = Root().GetInChildren<T>();
  std::erase_if(found, [](T* part) { return !IsInSight(part->node()); });
  return found;
}

}  // namespace

// --- learning the kitchen

Robot::Robot() {
  LearnPlaces();
  LearnSteps();
  LearnServers();
}

void Robot::LearnPlaces() {
  for (auto* places : All<ActiveChildByUpgrade>()) {
    bool stays = !places->hideAllChildWhenStart;
    if (stays && !places->GetComponent<InteractToChangeStateListener>()) continue;  // mere furniture
    Group& group = groups_[places->name()];
    size_t quantity =
        std::min(places->listObject.size(), static_cast<size_t>(std::max(0, places->Quantity())));
    for (size_t i = 0; i < quantity; ++i) group.places.push_back(places->listObject[i].Get());
    if (stays && quantity > 0) group.rest = FirstState(*group.places.front());
  }
  for (auto* maker : All<AutoCreatFoodInTime>()) {
    Group& group = groups_[maker->name()];
    group.places.clear();
    for (size_t i = 0; i < std::min(maker->places.size(),
                                    static_cast<size_t>(Kitchen::Quantity(maker->upgradeByConfigName)));
         ++i)
      group.places.push_back(maker->places[i].Get());
    if (!group.places.empty()) group.steps.push_back({kFree, FirstState(*group.places.front())});
  }
  for (auto& [name, group] : groups_)
    for (Node* place : group.places) groupOf_[place] = &group;
}

Robot::Group* Robot::GroupOf(const Node* place) {
  auto found = groupOf_.find(place);
  return found == groupOf_.end() ? nullptr : found->second;
}
Robot::Group* Robot::GroupNamed(const std::string& name) {
  auto found = groups_.find(name);
  return found == groups_.end() || found->second.places.empty() ? nullptr : &found->second;
}

void Robot::LearnSteps() {
  for (auto* tray : All<InteractToCreatOtherItem>()) {
    Group* group = GroupNamed(tray->itemTarget);
    if (!group) continue;
    group->steps.push_back({kFree,
                            FirstState(*group->places.front()),
                            AreaOf(*tray),
                            tray->currentAnimRequire.empty() ? nullptr : &tray->node(),
                            tray->currentAnimRequire,
                            {}});
  }
  for (auto* part : All<InteractToChangeState>()) {
    Group* group = GroupNamed(part->itemTarget);
    if (!group) continue;
    for (const GamePlay::ChangeStateItemData& change : part->listData) {
      Step step{change.stateFrom,
                change.stateTo,
                AreaOf(*part),
                part->animRequireToChangeState.empty() ? nullptr : &part->node(),
                part->animRequireToChangeState,
                {}};
      if (part->changeStateByCurrentAnim) step.mustBe = {change.itemClickAnim};
      for (const auto& other : part->listData)
        if (!part->changeStateByCurrentAnim || other.itemClickAnim == change.itemClickAnim)
          step.changes.push_back({other.stateFrom, other.stateTo});
      group->steps.push_back(step);
    }
  }
  for (auto* machine : All<ItemProducer>()) {
    Group* group = machine->target ? GroupNamed(machine->target->name()) : nullptr;
    if (!group) continue;
    TouchArea* press = nullptr;
    for (auto* pot : All<InteractToCookSoup>())
      if (pot->soupMachine.Get() == machine || pot->soupMachine2.Get() == machine) press = AreaOf(*pot);
    group->steps.push_back({kFree, FirstState(*group->places.front()), press, nullptr, {}, {}, machine});
    if (auto* adds = dynamic_cast<InteractOtherItemWhenChangeState*>(machine))
      for (const auto& change : adds->listChangeStateData)
        group->steps.push_back({change.stateFrom, change.stateTo, press, nullptr, {}, {}, machine});
  }
  for (auto& [name, group] : groups_) {
    if (group.places.empty()) continue;
    if (auto* flow = group.places.front()->GetComponent<StateFlow>())
      for (const FlowData& step : flow->flow) group.steps.push_back({step.animStart, step.animTo});
  }
}

void Robot::LearnServers() {
  for (auto* dish : All<InteractToServe>())
    for (const ServeData& data : dish->serveDatas) {
      std::string state = data.currentState.empty() ? FirstState(dish->node()) : data.currentState;
      if (Group* group = GroupOf(&dish->node()))
        group->served.insert(state);
      else if (!dish->node().IsActive())
        continue;  // beyond what the upgrade gives
      servers_.push_back({data.foodName, AreaOf(*dish), &dish->node(), state});
    }
  for (auto* machine : All<DrinkMachineSingle>())
    if (machine->node().IsActive())
      servers_.push_back({machine->currentFood, AreaOf(*machine), nullptr, "", machine});
  for (auto* row : All<InteractToServeDrink>()) {
    Server server{row->currentFood, AreaOf(*row), nullptr, ""};
    for (const Ref<Node>& glass : row->listDrinkObject) server.glasses.push_back(glass.Get());
    servers_.push_back(server);
  }
}

// --- playing

std::vector<CustomerController*> Robot::Waiting() const {
  std::vector<CustomerController*> waiting;
  for (CustomerController* customer : CustomerManager::Instance()->GetListCusOrder())
    if (customer->bubble && customer->bubble->node().IsActive() && customer->bubble->CanServe())
      waiting.push_back(customer);
  std::ranges::stable_sort(waiting, {}, [](CustomerController* customer) {
    return customer->bubble->Patience() * customer->bubble->timerPatience;
  });
  return waiting;
}

bool Robot::Act() {
  std::vector<std::string> wanted;
  for (CustomerController* customer : Waiting())
    for (const std::string& food : customer->dataBaseFood) wanted.push_back(food);
  seen_.insert(wanted.begin(), wanted.end());
  taken_.clear();
  if (ServeReady(wanted) || ClearAway()) return true;
  for (const std::string& food : wanted)
    if (Make(food) == Progress::Pressed) return true;
  return PrepareAhead();
}

bool Robot::ServeReady(const std::vector<std::string>& wanted) {
  for (const std::string& food : wanted)
    for (const Server& server : servers_) {
      if (server.food != food) continue;
      bool ready = server.machine ? !server.machine->IsWorking()
                   : server.place
                       ? server.place->IsActive() && Seen(*server.place) == server.state
                       : std::ranges::any_of(server.glasses, [](Node* glass) { return glass->activeSelf(); });
      if (ready && Press(*server.press)) return true;
    }
  return false;
}

// What can no longer become anything, as a burnt patty, only takes up its place.
bool Robot::ClearAway() {
  if (GamePlay::APIManager::IsLevelTrash(GamePlayManager::Instance()->currentLevelData)) return false;
  for (auto& [name, group] : groups_)
    for (Node* place : group.places) {
      std::string state = Seen(*place);
      auto* trash = place->GetComponent<InteractToTrash>();
      if (state == kFree || !trash || group.served.count(state)) continue;
      bool leadsOn = std::ranges::any_of(group.steps, [&](const Step& step) { return step.from == state; });
      auto* gives = place->GetComponent<InteractToChangeState>();
      if (gives &&
          std::ranges::find(gives->animRequireToChangeState, state) != gives->animRequireToChangeState.end())
        leadsOn = true;
      auto* puts = place->GetComponent<InteractToCreatOtherItem>();
      if (puts && std::ranges::find(puts->currentAnimRequire, state) != puts->currentAnimRequire.end())
        leadsOn = true;
      if (!leadsOn && Press(*AreaOf(*trash), true)) return true;
    }
  return false;
}

Robot::Progress Robot::Make(const std::string& food) {
  Progress best = Progress::Stuck;
  std::set<Group*> tried;
  for (const Server& server : servers_) {
    if (server.food != food) continue;
    if (server.machine) return Progress::Waits;
    Group* group = GroupOf(server.place             ? server.place
                           : server.glasses.empty() ? nullptr
                                                    : server.glasses.front());
    if (!group || !tried.insert(group).second) continue;
    Progress progress = Bring(*group, {server.place ? server.state : kThere});
    if (progress == Progress::Pressed) return progress;
    if (progress == Progress::Stuck && server.place) progress = LayOut(*group, server.state);
    if (progress == Progress::Pressed) return progress;
    if (progress == Progress::Waits) best = progress;
    if (progress != Progress::Stuck ||
        GamePlay::APIManager::IsLevelTrash(GamePlayManager::Instance()->currentLevelData))
      continue;
    // Dishes that nobody wants any more stand in the way.
    for (Node* place : group->places) {
      auto* trash = place->GetComponent<InteractToTrash>();
      if (!taken_.count(place) && trash && group->served.count(Seen(*place)) && Press(*AreaOf(*trash), true))
        return Progress::Pressed;
    }
  }
  return best;
}

Robot::Progress Robot::LayOut(Group& group, const std::string& state) {
  std::map<std::string, int> distances = Distances(group, {state});
  for (const Step& step : group.steps) {
    Group* source = step.presser ? GroupOf(step.presser) : nullptr;
    if (!source || step.from != group.rest || !distances.count(step.to)) continue;
    auto* flow = source->places.front()->GetComponent<StateFlow>();
    if (flow && !flow->flow.empty()) continue;
    Progress progress = Bring(*source, {step.mustBe.begin(), step.mustBe.end()});
    if (progress != Progress::Stuck) return progress;
  }
  return Progress::Stuck;
}

// For each state the number of steps that lead from it to one of these.
std::map<std::string, int> Robot::Distances(const Group& group, const std::set<std::string>& states) {
  std::map<std::string, int> distances;
  for (const std::string& state : states) distances[state] = 0;
  for (bool changed = true; changed;) {
    changed = false;
    for (const Step& step : group.steps) {
      auto to = distances.find(step.to);
      if (to == distances.end()) continue;
      auto [from, isNew] = distances.try_emplace(step.from, to->second + 1);
      if (!isNew && from->second <= to->second + 1) continue;
      from->second = to->second + 1;
      changed = true;
    }
  }
  return distances;
}

Robot::Progress Robot::Bring(Group& group, const std::set<std::string>& states, Node** found, int depth) {
  if (depth > 6) return Progress::Stuck;
  std::map<std::string, int> distances = Distances(group, states);
  std::vector<std::pair<int, Node*>> choices;
  for (Node* place : group.places)
    if (auto distance = distances.find(Seen(*place)); distance != distances.end() && !taken_.count(place))
      choices.push_back({distance->second, place});
  std::ranges::stable_sort(choices, {}, &std::pair<int, Node*>::first);
  for (auto& [distance, place] : choices) {
    if (distance == 0) {
      taken_.insert(place);
      if (found) *found = place;
      return Progress::Waits;
    }
    std::string state = Seen(*place);
    bool waits = false;
    for (const Step& step : group.steps) {
      auto next = distances.find(step.to);
      if (step.from != state || next == distances.end() || next->second != distance - 1) continue;
      Progress progress = Do(group, step, place, depth);
      if (progress == Progress::Pressed) return progress;
      waits = waits || progress == Progress::Waits;
      if (waits) break;
    }
    if (waits) {
      taken_.insert(place);
      return Progress::Waits;
    }
  }
  return Progress::Stuck;
}

// A press changes the first place that it fits; this must be the one that is meant.
bool Robot::WouldTake(const Group& group, const Step& step, const Node* place) {
  for (Node* other : group.places) {
    std::string state = Seen(*other);
    if (std::ranges::any_of(step.changes, [&](const auto& change) { return change.first == state; }))
      return other == place || state == step.from;
  }
  return true;
}

Robot::Progress Robot::Do(Group& group, const Step& step, Node* place, int depth) {
  if (!step.press || (step.machine && step.machine->IsWorking())) return Progress::Waits;
  if (!WouldTake(group, step, place)) return Progress::Stuck;
  TouchArea* press = step.press;
  if (step.presser) {
    Group* source = GroupOf(step.presser);
    if (source) {
      Node* ready = nullptr;
      Progress progress = Bring(*source, {step.mustBe.begin(), step.mustBe.end()}, &ready, depth + 1);
      if (!ready) return progress;
      press = ready->GetComponent<TouchArea>();
    } else if (std::ranges::find(step.mustBe, Seen(*step.presser)) == step.mustBe.end()) {
      return Progress::Waits;
    }
  }
  return press && Press(*press) ? Progress::Pressed : Progress::Waits;
}

// With nothing else to do, dishes are brought as far as all that may be ordered from that place has in
// common.
bool Robot::PrepareAhead() {
  for (auto& [name, group] : groups_) {
    std::vector<std::map<std::string, int>> ways;
    bool isAskedFor = false;
    for (const Server& server : servers_) {
      if (!server.place || GroupOf(server.place) != &group) continue;
      std::map<std::string, int> way = Distances(group, {server.state});
      if (!way.count(group.rest)) continue;  // an ingredient is still locked
      ways.push_back(std::move(way));
      isAskedFor = isAskedFor || seen_.count(server.food) > 0;
    }
    if (!isAskedFor) continue;
    std::string common = group.rest;
    int steps = 0;
    for (const auto& [state, distance] : ways.front()) {
      bool inAll =
          std::ranges::all_of(ways, [&, wanted = &state](const auto& way) { return way.count(*wanted) > 0; });
      std::map<std::string, int> before = Distances(group, {state});
      auto fromRest = before.find(group.rest);
      if (!inAll || fromRest == before.end() || fromRest->second <= steps) continue;
      common = state;
      steps = fromRest->second;
    }
    // What burns is not left standing.
    auto* flow = group.places.empty() ? nullptr : group.places.front()->GetComponent<StateFlow>();
    if (steps == 0 || (flow && !flow->flow.empty())) continue;
    for (size_t i = 0; i < group.places.size(); ++i)
      if (Bring(group, {common}) == Progress::Pressed) return true;
  }
  return false;
}

// --- the finger

bool Robot::Press(TouchArea& area, bool twice) {
  Rect rect = area.node().LocalRect();
  Matrix toScreen = Stage::ToScreen(area.node());
  // What stands before a thing leaves some of its rim free.
  constexpr Vec2 kPlaces[] = {{0.5f, 0.5f},  {0.5f, 0.12f}, {0.12f, 0.5f}, {0.88f, 0.5f},
                              {0.5f, 0.88f}, {0.1f, 0.1f},  {0.9f, 0.9f}};
  for (Vec2 part : kPlaces) {
    Vec2 point = toScreen * Vec2{rect.x + rect.w * part.x, rect.y + rect.h * part.y};
    if (Stage::Pick(point) != &area) continue;
    for (int i = 0; i < (twice ? 2 : 1); ++i) {
      Input::PointerDown(point);
      App::Step(Driver::kFrame);
      Input::PointerUp(point);
      App::Step(Driver::kFrame);
    }
    ++taps_;
    return true;
  }
  covered_.insert(area.node().parent()->name + "/" + area.name());
  return false;
}
