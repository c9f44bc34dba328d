/*
 * Checks where layouts put their children and how rows and texts are kept within their size. Most
 * tests build a screen from markup, call Layout::Rebuild and read positions and scales at once,
 * without a frame in between. Positions are those of the children's middles, measured from the
 * middle of the box, with y growing upwards.
 */
#include "engine/canvas/Layout.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/object/World.h"
#include "tests/engine/canvas/Widgets.h"

namespace {

// Where the middles of a node's active children lie.
std::string Places(const Node& node) {
  std::string text;
  for (const Node* child : node.children())
    if (child->activeSelf() && !child->IsDestroying())
      text += std::to_string(std::lround(child->LocalPosition().x)) + "," +
              std::to_string(std::lround(child->LocalPosition().y)) + " ";
  return text;
}

}  // namespace

TEST(Layout, PutsChildrenInPlaceWithinTheCall) {
  EngineTest engine;
  // The second child counts with its scale, as 40 x 20, and the inactive one not at all. The first
  // row is thus 20 + 40 + 20 + 2 * 10 = 100 long and starts at -50, with middles at -40, 0 and 40.
  const char* items =
      R"(<Node size="20 10"/><Node size="20 10" scale="2"/><Node active="false" size="500 500"/><Node size="20 10"/>)";
  struct {
    std::string tag, places, size;
  } cases[] = {
      {R"(HorizontalLayout size="200 50" spacing="10")", "-40,0 0,0 40,0 ", "200,50"},
      {R"(HorizontalLayout size="200 50" align="start" padLeft="5")", "-85,0 -55,0 -25,0 ", "200,50"},
      {R"(VerticalLayout size="60 0" fit="true" spacing="5" padTop="10")", "0,15 0,-5 0,-25 ", "60,60"},
      {R"(GridLayout size="100 100" cell="20 10" spacing="4" columns="2")", "-12,45 12,45 0,31 ", "100,100"},
  };
  for (const auto& test : cases) {
    std::string tag = test.tag.substr(0, test.tag.find(' '));
    Node& screen = ShowScreen("<" + test.tag + " name=\"box\">" + items + "</" + tag + ">");
    Node* box = screen.Find("box");
    // The grid's places are worked out for children at their natural scale.
    if (tag == "GridLayout") box->Child(1)->SetScale(1);
    Layout::Rebuild(*box);
    EXPECT_EQ(Places(*box), test.places) << test.tag;
    EXPECT_EQ(std::to_string(std::lround(box->Size().x)) + "," + std::to_string(std::lround(box->Size().y)),
              test.size);
  }
}

TEST(Layout, ARowWiderThanItsNodeIsDrawnSmallerAsLongAsItIs) {
  EngineTest engine;
  Node& screen = ShowScreen(R"(<ShrinkingRow name="box" size="60 50" spacing="10">
      <Node size="50 10"/><Node name="more" size="60 10"/></ShrinkingRow>)");
  Node* box = screen.Find("box");
  Layout::Rebuild(*box);
  // 50 + 10 + 60 = 120 units in a box of 60 give one half. With the second child gone, 50 fit and
  // the scale must return to 1.
  EXPECT_EQ(box->Scale().x, 0.5f);
  box->Find("more")->SetActive(false);
  Layout::Rebuild(*box);
  EXPECT_EQ(box->Scale().x, 1);
}

TEST(Layout, ALongTextStaysInItsField) {
  EngineTest engine;
  for (const char* text : {"Mushrooms", "Mushrooms with onions and a little cheese"})
    for (const char* wrap : {"false", "true"}) {
      Node& screen = ShowScreen(R"(<Text name="txt" size="200 50" minSize="5" wrap=")" + std::string(wrap) +
                                R"(" text=")" + text + R"("/>)");
      auto* shown = screen.Find("txt")->GetComponent<Text>();
      Painter painter;
      painter.Begin(200, 50);
      // A draw may yield no quad yet, so it is tried up to nine times before the test gives up.
      for (int tries = 0; painter.quads().empty() && tries < 9; ++tries) shown->Draw(painter);
      ASSERT_EQ(painter.quads().size(), 1u);
      // Its picture has a rim of a pixel.
      ScreenRect drawn = painter.quads()[0].Bounds();
      EXPECT_LE(drawn.x1 - drawn.x0, 204) << text << ", wrap " << wrap;
      EXPECT_LE(drawn.y1 - drawn.y0, 54) << text << ", wrap " << wrap;
      World::Destroy(&screen);
    }
}

TEST(Layout, ChildrenThatAreBeingDestroyedTakeNoRoom) {
  EngineTest engine;
  Node& screen = ShowScreen(
      R"(<HorizontalLayout name="box" size="200 50"><Node size="20 10"/><Node size="20 10"/></HorizontalLayout>)");
  Node* box = screen.Find("box");
  // No frame passes before the rebuild, so the old children may still hang on the box, marked as
  // being destroyed. The new one must stand in the middle as if it were alone.
  box->DestroyChildren();
  Node::Create("new", box)->SetSize({20, 10});
  Layout::Rebuild(*box);
  EXPECT_EQ(Places(*box), "0,0 ");
}
