/*
 * Follows nodes and components from creation to destruction by the hooks they receive. Witness and
 * Manager add each call to the shared string calls, and Taken hands it over and empties it, so
 * each expectation covers only what happened since the one before. Family builds a template
 * outside the scene, and Copy places an instance of it in the scene, where the hooks begin.
 * Creating and enabling happen at once, while starting and destroying wait for App::Step.
 */
#include <gtest/gtest.h>

#include "engine/object/Scenes.h"
#include "engine/object/Singleton.h"
#include "engine/time/Calm.h"
#include "engine/time/Tween.h"
#include "tests/Play.h"

namespace {
// Declared ahead because the specialization below names it and must stand outside this namespace.
class Witness;
}

// A function has no Json form, so reading leaves it alone and writing gives an empty value. A
// copied template still carries its onCreate along, which the test with the moved node relies on.
template <>
struct FieldOps<std::function<void(Witness&)>> {
  using F = std::function<void(Witness&)>;
  static void Read(F&, const Json&) {}
  static Json Write(const F&) { return Json(); }
  static void Parse(F&, std::string_view) {}
};

namespace {

std::string calls;

std::string Taken() { return std::exchange(calls, {}); }

// Writes down its hooks as "c" (create), "e", "s" (start), "d" (disable), "x" (destroy) and its node's name.
class Witness : public Component {
 public:
  Ref<Witness> friendOf;
  std::function<void(Witness&)> onCreate;

  void OnCreate() override {
    Note('c');
    if (onCreate) onCreate(*this);
  }
  void OnEnable() override { Note('e'); }
  void OnStart() override { Note('s'); }
  void OnDisable() override { Note('d'); }
  void OnDestroy() override { Note('x'); }

  FIELDS(Witness, friendOf, onCreate)

 private:
  // A create on the node B becomes "cB ", with a space to part it from the next.
  void Note(char what) { calls += std::string(1, what) + node().name + " "; }
};

class Manager : public SingletonOnce<Manager> {
 public:
  void OnEnable() override { calls += "enabled "; }
  void OnStart() override { calls += "started "; }
};

// A node A with the children B and C, none of them in a scene.
std::unique_ptr<Node> Family() {
  auto a = std::make_unique<Node>("A");
  a->AddComponent<Witness>();
  for (const char* name : {"B", "C"}) Node::Create(name, a.get())->AddComponent<Witness>();
  return a;
}

Node* Copy(const Node& source) {
  Node* made = World::Instantiate(source, &World::SceneRoot());
  return made;
}

}  // namespace

TEST(Life, HooksComeInOrderAndDestructionWaitsForTheFramesEnd) {
  EngineTest engine;
  auto source = Family();
  Node* made = Copy(*source);
  // The whole tree is created before any of it is enabled, so OnEnable can count on its relatives
  // having been created.
  EXPECT_EQ(Taken(), "cA(Clone) cB cC eA(Clone) eB eC ");
  App::Step(0.01);
  EXPECT_EQ(Taken(), "sA(Clone) sB sC ");
  made->SetActive(false);
  made->SetActive(true);
  EXPECT_EQ(Taken(), "dA(Clone) dB dC eA(Clone) eB eC ");
  Ref<Node> held = made;
  // Until the frame is stepped the node stays active and the reference valid. Afterwards the
  // reference is false, and using it throws.
  World::Destroy(made);
  EXPECT_EQ(Taken(), "");
  EXPECT_TRUE(held->IsActive());
  App::Step(0.01);
  EXPECT_EQ(Taken(), "dA(Clone) dB dC xA(Clone) xB xC ");
  EXPECT_FALSE(held);
  EXPECT_THROW(held->name.size(), AbsentObject);
}

TEST(Life, ACopyOfAHiddenTemplateIsCreatedWhenItIsFirstShown) {
  EngineTest engine;
  auto source = Family();
  source->SetActive(false);
  Node* made = Copy(*source);
  App::Step(0.01);
  EXPECT_EQ(Taken(), "");
  // C is hidden before its parent is first shown, so it is not created and later gets no disable
  // or destroy either.
  made->Find("C")->SetActive(false);
  made->SetActive(true);
  EXPECT_EQ(Taken(), "cA(Clone) cB eA(Clone) eB ");
  World::Destroy(made);
  App::Step(0.01);
  EXPECT_EQ(Taken(), "dA(Clone) dB xA(Clone) xB ");  // C never lived
}

TEST(Life, ParentsStartBeforeTheirChildrenEvenIfMadeLater) {
  EngineTest engine;
  Node* parent = Node::Create("P", &World::SceneRoot());
  Node::Create("K", parent)->AddComponent<Witness>();
  parent->AddComponent<Witness>();
  // Throws away the create and enable calls; only the order of the starts matters here.
  Taken();
  App::Step(0.01);
  EXPECT_EQ(Taken(), "sP sK ");
}

TEST(Life, HooksMayMoveNodesAboutWithoutLosingAny) {
  EngineTest engine;
  auto source = Family();
  Node* elsewhere = Node::Create("elsewhere", &World::SceneRoot());
  // B leaves its parent while the tree is being created. C, the next child, must not be skipped,
  // and B must still be enabled in its new place.
  source->Find("B")->GetComponent<Witness>()->onCreate = [&](Witness& self) {
    self.node().SetParent(elsewhere);
  };
  Node* made = Copy(*source);
  EXPECT_EQ(Taken(), "cA(Clone) cB cC eA(Clone) eC eB ");
  EXPECT_EQ(made->ChildCount(), 1);
}

TEST(Life, ReferencesInsideATemplatePointIntoItsCopy) {
  EngineTest engine;
  auto source = Family();
  auto* b = source->Find("B")->GetComponent<Witness>();
  auto* outside = Node::Create("O", &World::SceneRoot())->AddComponent<Witness>();
  // A reference to a node within the template is turned to its counterpart in the copy, while one
  // that leads outside keeps its target.
  b->friendOf = source->Find("C")->GetComponent<Witness>();
  source->GetComponent<Witness>()->friendOf = outside;
  Node* made = Copy(*source);
  EXPECT_EQ(made->Find("B")->GetComponent<Witness>()->friendOf, made->Find("C")->GetComponent<Witness>());
  EXPECT_EQ(made->GetComponent<Witness>()->friendOf, outside);
}

TEST(Life, ASecondManagerEndsItselfBeforeItDoesAnything) {
  EngineTest engine;
  auto* first = Node::Create("first", &World::SceneRoot())->AddComponent<Manager>();
  // Made without a parent, so that the second manager enters the scene only with SetParent, when
  // the first is already there.
  Ref<Node> second = Node::Create("second", nullptr);
  second->AddComponent<Manager>();
  second->SetParent(&World::SceneRoot());
  App::Step(0.01);
  EXPECT_EQ(Taken(), "enabled started ");
  EXPECT_FALSE(second);
  EXPECT_EQ(Manager::Instance(), first);
  World::Destroy(&first->node());
  App::Step(0.01);
  EXPECT_EQ(Manager::Instance(), nullptr);
}

TEST(Life, ANodeKeepsItsPlaceOnTheScreenUnderAnotherParent) {
  EngineTest engine;
  Node* small = Node::Create("small", &World::SceneRoot());
  small->SetScale(0.5f);
  small->SetRotation({0, 0, 30});
  small->SetLocalPosition({3, 4});
  Node* node = Node::Create("node", small);
  node->SetLocalPosition({10, -2, 1});
  Matrix before = node->WorldMatrix();
  node->SetParent(&World::SceneRoot(), true);
  Matrix after = node->WorldMatrix();
  // Three points that are not on one line settle where the whole plane goes, so move, turn and
  // scale are all compared.
  for (Vec2 corner : {Vec2{0, 0}, Vec2{10, 0}, Vec2{0, 10}}) {
    EXPECT_NEAR((before * corner).x, (after * corner).x, 1e-3f);
    EXPECT_NEAR((before * corner).y, (after * corner).y, 1e-3f);
  }
}

TEST(Life, WhatALongFrameMakesStartsWithTheNext) {
  EngineTest engine;
  // With the limit at zero even a frame of 0.01 counts as long. The variable is shared by all
  // tests, so it is put back at the end.
  double usual = std::exchange(longStep, 0);
  Tween::Delay(&World::SceneRoot(), 0,
               [] { Node::Create("P", &World::SceneRoot())->AddComponent<Witness>(); });
  App::Step(0.01);
  EXPECT_EQ(Taken(), "cP eP ");
  EXPECT_TRUE(World::IsStarting());
  // This frame is long too, but what was left waiting starts now.
  App::Step(0.01);
  EXPECT_EQ(Taken(), "sP ");
  EXPECT_FALSE(World::IsStarting());
  longStep = usual;
}
