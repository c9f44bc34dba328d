/*
 * Steps the engine by hand and looks at two effects between the steps: a node that travels to a
 * target and a label that writes itself out. Neither test needs the game's map or server, just an
 * EngineTest and a node below the scene root. The engine has to exist before the nodes are
 * created.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "game/ui/lessons/TextTypeWriterEffect.h"
#include "game/ui/widgets/MoveLine.h"
#include "tests/Play.h"

TEST(MoveLine, ArrivesInTimeWhereverItGoes) {
  struct Case {
    const char* what;
    Vec3 from, to;
    // The height after 0.25 s. A sideways move from 0 to 4 dips to -18 on its way, while a
    // straight one from 0 to 8 is simply at 4.
    float halfwayY;
  };
  const Case cases[] = {
      {"sideways", {0, 0}, {10, 4}, -18},
      {"to another depth", {0, 0, 5}, {-10, 4, 9}, -18},
      {"straight up", {3, 0}, {3, 8}, 4},
      {"nowhere", {3, 2}, {3, 2}, 2},
  };
  EngineTest engine;
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    Node* node = Node::Create("icon", &World::SceneRoot());
    auto* mover = node->AddComponent<MoveLine>();
    node->SetWorldPosition(test.from);
    int arrivals = 0;
    mover->SetUpMove(test.to, [&] { ++arrivals; });
    App::Step(0.25);
    if (!(test.from == test.to)) {
      EXPECT_NEAR(node->WorldPosition().y, test.halfwayY, 0.01);
    }
    for (int i = 0; i < 20; ++i) App::Step(Driver::kFrame);
    // The count is still 1 after the extra frames, so a mover that has arrived must not call back
    // again.
    EXPECT_EQ(arrivals, 1);
    EXPECT_NEAR(node->WorldPosition().x, test.to.x, 0.001);
    EXPECT_NEAR(node->WorldPosition().y, test.to.y, 0.001);
    // The depth stays that of the start: the second row aims at 9 and ends at 5.
    EXPECT_EQ(node->WorldPosition().z, test.from.z);
  }
}

TEST(TextTypeWriterEffect, WritesWholeLetters) {
  EngineTest engine;
  Node* node = Node::Create("label", &World::SceneRoot());
  auto* label = node->AddComponent<Text>();
  auto* writer = node->AddComponent<TextTypeWriterEffect>();
  writer->leadingChar = "_";
  writer->leadingCharBeforeDelay = true;
  label->SetText("phở");
  std::vector<std::string> seen;
  for (int i = 0; i < 60; ++i) {
    App::Step(Driver::kFrame);
    // Just the changes are kept, so the list does not depend on how many frames a text stays. The
    // last letter takes several bytes in UTF-8, and a writer that went byte by byte would add
    // broken texts between "ph_" and "phở_".
    if (seen.empty() || seen.back() != label->Shown()) seen.push_back(label->Shown());
  }
  EXPECT_EQ(seen, (std::vector<std::string>{"_", "p_", "ph_", "phở_", "phở"}));
}
