#include "game/core/EventManager.h"

#include <gtest/gtest.h>

#include "game/core/EventHelper.h"
#include "tests/Play.h"

namespace {

struct Rang {
  int times = 1;
};

std::string calls;

class Hearer : public Component {
 public:
  char letter = 'A';
  void OnRang(Rang) { calls += letter; }
  void OnRangOnce(Rang event) {
    calls += letter;
    EventManager::Unsubscribe(this, &Hearer::OnRangOnce);
    EventManager::Fire(event);
  }
  void OnRangThrow(Rang) { throw std::runtime_error("no"); }
  void OnRangInvite(Rang) {
    calls += letter;
    EventManager::Subscribe(this, &Hearer::OnRang);
  }
};

struct PlainHearer {
  void OnRang(Rang) { calls += 'P'; }
};

Hearer* Make(char letter) {
  auto* hearer = Node::Create(std::string(1, letter), &World::SceneRoot())->AddComponent<Hearer>();
  hearer->letter = letter;
  return hearer;
}

std::string Fired() {
  calls.clear();
  EventManager::Fire(Rang{});
  return calls;
}

}  // namespace

TEST(EventManager, AnInnerFireOfTheSameEventMakesTheOuterOneSkipAListener) {
  EngineTest engine;
  Hearer *a = Make('A'), *b = Make('B'), *c = Make('C');
  EventManager::Subscribe(a, &Hearer::OnRangOnce);
  EventManager::Subscribe(b, &Hearer::OnRang);
  EventManager::Subscribe(c, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "ABCC");
  EXPECT_EQ(Fired(), "BC");
}

TEST(EventManager, UnsubscribingKeepsThePlaceUntilTheNextCleanUp) {
  EngineTest engine;
  EventManager::Unsubscribe<Rang>(Action<Rang>());
  EXPECT_FALSE(EventManager::Exists());
  Hearer *a = Make('A'), *b = Make('B');
  EventManager::Subscribe(a, &Hearer::OnRang);
  EventManager::Subscribe(b, &Hearer::OnRang);
  EventManager::Subscribe(a, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "AB");
  EventManager::Unsubscribe(a, &Hearer::OnRang);
  EventManager::Subscribe(a, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "AB");
  EventManager::Unsubscribe(a, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "B");
  EventManager::Subscribe(a, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "BA");
  // Two removals and one subscription leave it removed.
  EventManager::Unsubscribe(b, &Hearer::OnRang);
  EventManager::Unsubscribe(b, &Hearer::OnRang);
  EventManager::Subscribe(b, &Hearer::OnRang);
  EXPECT_EQ(Fired(), "A");
}

TEST(EventManager, WhoSubscribesDuringAFireIsReachedByItAndAFailureReachesTheFirer) {
  EngineTest engine;
  Hearer *a = Make('A'), *b = Make('B');
  EventManager::Subscribe(a, &Hearer::OnRangInvite);
  EXPECT_EQ(Fired(), "AA");
  EventManager::Subscribe(b, &Hearer::OnRangThrow);
  EXPECT_THROW(EventManager::Fire(Rang{}), std::runtime_error);
}

TEST(EventManager, ListenersDieWithTheirComponentButHearUntilTheFrameEnds) {
  EngineTest engine;
  for (int i = 0; i < 100; ++i) {
    Hearer* popup = Make('P');
    EventManager::Subscribe(popup, &Hearer::OnRang);
    World::Destroy(&popup->node());
    EXPECT_EQ(Fired(), "P");
    App::Step(0.01);
    EXPECT_EQ(Fired(), "");
  }
}

TEST(EventManager, ListsWhoHearsWhatAndWorksOnAfterAllWereDropped) {
  EngineTest engine;
  Hearer* a = Make('A');
  PlainHearer plain;
  EventManager::Subscribe(a, &Hearer::OnRang);
  EventManager::Subscribe(&plain, &PlainHearer::OnRang);
  EventManager::Subscribe<Rang>(nullptr, [](Rang) {});
  auto& helper = Present(World::FindComponent<EventHelper>());
  helper.Fill();
  helper.Fill();
  ASSERT_EQ(helper.Events.size(), 1u);
  const EventHelper::EventData& rang = helper.Events.front();
  EXPECT_TRUE(rang.Name.ends_with("Rang"));
  EXPECT_EQ(rang.ComponentWatchers, std::vector<Ref<Component>>{a});
  ASSERT_EQ(rang.OtherWatchers.size(), 2u);
  EXPECT_TRUE(rang.OtherWatchers[0].ends_with("PlainHearer"));
  EXPECT_EQ(rang.OtherWatchers[1], "null");

  EventHelper::ClearEventHandlers();
  EventManager::Subscribe(a, &Hearer::OnRang);
  EXPECT_EQ(EventManager::Instance().Handlers().size(), 1u);
  EXPECT_EQ(Fired(), "A");
}
