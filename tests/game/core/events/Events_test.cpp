/*
 * Proves that an event reaches listeners of its own type only, even when another type has the same
 * short name or the same shape. Each case subscribes one counter to the fired type and one to its
 * namesake, fires once and compares both counts.
 */
#include <gtest/gtest.h>

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/ChatEvents.h"
#include "game/core/events/GoalEvents.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/events/OceanEvents.h"
#include "game/core/events/RaceEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/TeamEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/core/events/UpgradeEvents.h"
#include "tests/Play.h"

namespace {

// Counts what arrives of one type of event.
template <class T>
class Counter : public Component {
 public:
  int heard = 0;
  void OnEvent(T) { ++heard; }
};

// Each call makes a new node and counter, so a case starts from zero although counters of earlier
// cases stay in the scene.
template <class T>
Counter<T>* Listen() {
  auto* counter = Node::Create("Counter", &World::SceneRoot())->AddComponent<Counter<T>>();
  EventManager::Subscribe(counter, &Counter<T>::OnEvent);
  return counter;
}

// Fires one event: its own listener hears it once, that of its namesake in another event or screen never.
template <class Fired, class Namesake>
void ExpectApart(const char* name) {
  // Both counters have to listen before the event is fired, or the zero of the namesake would
  // prove nothing.
  Counter<Fired>* own = Listen<Fired>();
  Counter<Namesake>* other = Listen<Namesake>();
  EventManager::Fire(Fired{});
  // The count is read straight after Fire, so delivery has to be finished when Fire returns.
  EXPECT_EQ(own->heard, 1) << name;
  EXPECT_EQ(other->heard, 0) << name;
}

}  // namespace

TEST(Events, NamesakesAndEventsOfTheSameShapeNeverReachEachOthersListeners) {
  EngineTest engine;
  // Some pairs stand here in both directions, since a mix-up could show in just one of them.
  const std::pair<const char*, void (*)(const char*)> cases[] = {
      {"ocean end", ExpectApart<EventOcean::EventEnded, GoldenTicket::EventEnded>},
      {"ticket end", ExpectApart<GoldenTicket::EventEnded, EventOcean::EventEnded>},
      {"quest claim", ExpectApart<ClaimTaskEvent, DailyHappiness::ClaimTaskEvent>},
      {"happiness claim", ExpectApart<DailyHappiness::ClaimTaskEvent, ClaimTaskEvent>},
      {"second chance", ExpectApart<GamePlay::BuyNSC, GamePlay::BuyNSCBurntCase>},
      {"top players", ExpectApart<Social::OnGetTopPlayerGlobalEvent, Social::OnGetTopPlayerLocalEvent>},
      {"hearts", ExpectApart<HeartChangeEvent, EventTulip::HeartTulipChangeEvent>},
      {"login", ExpectApart<ServerLoginEvent, ServerLogoutEvent>},
      {"chat", ExpectApart<ChatNewMsgEvent, ChatNewMsgReadEvent>},
      {"upgrade", ExpectApart<UpgradeItemEvent, UpdateUpgradeProgress>},
      {"member", ExpectApart<Social::OnTeamMemberChangeEvent, Social::OnTeamMemberOnlineChangeEvent>},
  };
  for (auto [name, expectApart] : cases) expectApart(name);
}
