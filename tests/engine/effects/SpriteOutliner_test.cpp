#include "engine/effects/SpriteOutliner.h"

#include <gtest/gtest.h>

#include "engine/canvas/Stage.h"
#include "engine/draw/Renderer.h"
#include "tests/engine/canvas/Widgets.h"

// A sprite whose left half is opaque, around a pivot at its left edge.
static SpritePtr HalfOpaque() {
  std::vector<uint32_t> pixels(40 * 40);
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i % 40 < 20 ? 0xff0000ffu : 0;
  return std::make_shared<Sprite>(Sprite{
      "half", std::make_shared<const Texture>(40, 40, pixels), {0, 0, 40, 40}, {40, 40}, {0, 0.5f}, {}});
}

TEST(SpriteOutliner, FollowsTheOpaqueShapePivotAndFlip) {
  EngineTest engine;
  Node* thing = Node::Create("thing", &World::SceneRoot());
  auto* sprite = thing->AddComponent<SpriteRenderer>();
  sprite->SetSprite(HalfOpaque());
  auto* outline = thing->AddComponent<SpriteOutliner>();
  outline->color = {0, 1, 0, 1};
  App::Step(0.01);
  // Drawn at 2/3 of the sprite's size; the shape begins at the screen's middle and is 13 pixels wide.
  auto colorAt = [](int x, int y) {
    Painter painter;
    SoftRenderer renderer;
    Stage::Draw(painter);
    renderer.Render(painter, {0, 0, 0, 1});
    return renderer.Pixels()[static_cast<size_t>(y * 1280 + x)];
  };
  constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00, kBlack = 0xff000000;
  EXPECT_EQ(colorAt(638, 360), kGreen);
  EXPECT_EQ(colorAt(646, 360), kRed);
  EXPECT_EQ(colorAt(655, 360), kGreen);
  EXPECT_EQ(colorAt(660, 360), kBlack);
  EXPECT_EQ(colorAt(646, 344), kGreen);
  sprite->SetFlip(true);
  EXPECT_EQ(colorAt(642, 360), kGreen);
  EXPECT_EQ(colorAt(633, 360), kRed);
  EXPECT_EQ(colorAt(655, 360), kBlack);
  outline->SetSize(15);
  EXPECT_EQ(colorAt(648, 360), kGreen);
}
