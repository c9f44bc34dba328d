/*
 * Checks that two level animations keep to their place and their time when they are interrupted.
 */
#include "game/level_screens/hud/LevelAnims.h"

#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "tests/Play.h"

TEST(LevelAnims, AnArrowDoesNotWanderAndMusicIsNotDrawnOut) {
  EngineTest engine;
  Node* arrow = Node::Create("arrow", &World::SceneRoot());
  arrow->SetLocalPosition({0, 2, 0});
  arrow->AddComponent<ArrowAnim>();
  for (int i = 0; i < 3; ++i) {
    Driver::Wait(0.23);
    EXPECT_NEAR(arrow->LocalPosition().y, 2.1, 0.02);
    // Switched off in mid-move, the arrow has to start again from height 2. Otherwise the offsets
    // of the three rounds would add up.
    arrow->SetActive(false);
    arrow->SetActive(true);
  }

  auto* music = arrow->AddComponent<BoostMusicController>();
  music->line1 = Node::Create("line1", arrow);
  music->line2 = Node::Create("line2", arrow);
  for (int round = 0; round < 2; ++round) {
    music->ShowAnim();
    Driver::Wait(2);
    // A second call after 2 seconds must not start the time anew: 0.7 seconds later the line is
    // gone.
    music->ShowAnim();
    EXPECT_TRUE(music->line2->activeSelf());
    Driver::Wait(0.7);
    EXPECT_FALSE(music->line2->activeSelf());
  }
}
