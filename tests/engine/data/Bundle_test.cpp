/*
 * Writes bundles to disk, opens them and takes templates, atlases and texts out by name. The first
 * test goes on using what it took after the bundle is closed and its file removed. The others feed
 * in damaged files and wrong sprite rectangles, which must give null instead of a result.
 */
#include "engine/data/Bundle.h"

#include <gtest/gtest.h>

#include "engine/canvas/Image.h"
#include "engine/data/Files.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "tests/Play.h"

TEST(Bundle, WhatWasTakenOutlivesTheFile) {
  EngineTest engine;
  std::string path = App::Settings().data + "/shop.bundle";
  std::vector<std::pair<std::string, std::string>> parts = {
      {"template/UIShop",
       R"(<Image name="x" sprite="shop_atlas/bag" size="10 20"><Node name="inside"/></Image>)"},
      {"template/Wrong", "<Nothing/>"},
      {"atlas/shop_atlas",
       R"({"width": 2, "height": 1, "sprites": [{"name": "bag", "w": 2, "h": 1, "width": 8, "height": 4}]})"},
      {"pixels/shop_atlas", "abcdefgh"},
      {"text/list", "{}"}};
  ASSERT_TRUE(Files::Write(path, Bundle::Write(parts)));
  auto bundle = Bundle::Open(path);
  ASSERT_TRUE(bundle);
  auto shop = bundle->Template("UIShop");
  auto atlas = bundle->FindAtlas("shop_atlas");
  ASSERT_TRUE(shop && atlas);
  EXPECT_EQ(bundle->Text("list"), "{}");
  EXPECT_FALSE(bundle->Template("Wrong"));
  // A name has to match as a whole; the beginning of one finds nothing.
  EXPECT_FALSE(bundle->Template("UISho"));
  EXPECT_FALSE(bundle->FindAtlas("shop"));
  bundle.reset();
  Files::Remove(path);

  Node* made = World::Instantiate(*shop, &World::SceneRoot());
  EXPECT_EQ(made->name, "UIShop(Clone)");
  EXPECT_TRUE(made->Find("inside"));
  SpritePtr bag = made->GetComponent<Image>()->GetSprite();
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag, atlas->Find("bag"));
  EXPECT_EQ(bag->texture->Pixels().size(), 2u);
  // Four bytes make a pixel, the first one lowest: "abcd" is 61 62 63 64 in hex and reads as
  // 0x64636261. The eight bytes fill the 2 by 1 texture.
  EXPECT_EQ(bag->texture->Pixels()[0], 0x64636261u);
}

TEST(Bundle, DamagedFilesAreRefused) {
  EngineTest engine;
  std::string path = App::Settings().data + "/b",
              whole = Bundle::Write({{"text/a", std::string(1000, 'a')}, {"text/b", "b"}});
  for (size_t length : {size_t{0}, size_t{5}, size_t{11}, size_t{30}, whole.size() - 1}) {
    Files::Write(path, whole.substr(0, length));
    EXPECT_FALSE(Bundle::Open(path)) << length;
  }
  for (size_t at : {size_t{8}, size_t{11}, size_t{14}}) {
    std::string damaged = whole;
    damaged[at] = '\xff';
    Files::Write(path, damaged);
    EXPECT_FALSE(Bundle::Open(path)) << at;
  }
  EXPECT_FALSE(Bundle::Open(path + "-missing"));
}

TEST(Bundle, AnAtlasWhoseSpritesLieOutsideOfItIsRefused) {
  EngineTest engine;
  std::string path = App::Settings().data + "/b";
  // The texture is 2 by 1. The first sprite ends at 1 + 2 = 3, and in the fourth x + w exceeds an
  // int, so a plain int sum could wrap to a negative number and seem to fit.
  for (const char* wrong : {R"("x": 1, "w": 2, "h": 1)", R"("y": -1, "w": 1, "h": 1)", R"("w": 0, "h": 1)",
                            R"("x": 2147483647, "w": 2147483647, "h": 1)", R"("w": 1, "h": 2)"}) {
    std::string index =
        std::string(R"({"width": 2, "height": 1, "sprites": [{"name": "bag", )") + wrong + "}]}";
    Files::Write(path, Bundle::Write({{"atlas/shop", index}, {"pixels/shop", "abcdefgh"}}));
    // Open accepts these bundles; the refusal comes when the atlas is asked for.
    EXPECT_FALSE(Bundle::Open(path)->FindAtlas("shop")) << wrong;
  }
}
