/*
 * Drags content that is narrower than its view and checks that it settles in the middle again,
 * then widens it beyond the view.
 */
#include "engine/canvas/ScrollRect.h"

#include <gtest/gtest.h>

#include "tests/engine/canvas/Widgets.h"

TEST(ScrollRect, ShortContentRestsInTheMiddleAndComesBackToIt) {
  EngineTest engine;
  Screen::SetSize(1920, 1080);
  Node& screen = ShowScreen(R"(<ScrollRect name="list" size="600 200" horizontal="true" vertical="false"
      centered="true"><Node name="content" anchor="left" size="200 200"/></ScrollRect>)");
  Node* content = screen.Find("list/content");
  auto middle = [&] {
    return (screen.Find("list")->WorldMatrix().Inverse() *
            (content->WorldMatrix() * content->LocalRect().Center()))
        .x;
  };
  Layout::Rebuild(screen);
  EXPECT_NEAR(middle(), 0, 0.1f);
  Driver::Drag({0, 0}, {150, 0});
  EXPECT_GT(middle(), 0);
  EXPECT_LT(middle(), 150);
  Driver::Wait(3);
  EXPECT_NEAR(middle(), 0, 1);
  content->SetSize({900, 200});  // now it begins at the left
  Layout::Rebuild(screen);
  // The content's left edge now lies on the view's, at -300, so its middle is at -300 + 900 / 2 =
  // 150.
  EXPECT_NEAR(middle(), 150, 0.1f);
}
