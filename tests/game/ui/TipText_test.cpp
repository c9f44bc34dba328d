/*
 * Opens a tip at buttons in different places of the map and checks that its plate stays inside the
 * canvas and clear of the button.
 */
#include "game/ui/messages/TipText.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/canvas/Button.h"
#include "engine/object/World.h"
#include "game/ui/widgets/Covered.h"
#include "tests/game/Player.h"

TEST(TipText, StaysOnTheScreenAndOffTheButtonThatItIsAbout) {
  OnMap([] {
    const Node& screen = PopupManager::Instance().uiCanvas->node();
    Rect room = screen.LocalRect();
    for (const char* name : {"btnAchievement", "btnShop", "btnPlay2", "btnAddGem"}) {
      SCOPED_TRACE(name);
      Node* button = Driver::Find(name);
      ASSERT_TRUE(button);
      TipText::Create(button, TipDirection::Up, "no_internet");
      // Measured at once and again 1.3 s later, so that movement after the opening is covered too.
      for (double at : {0.0, 1.3}) {
        Driver::Wait(at);
        Rect tip = Covered(*World::FindComponent<TipText>()->plate, screen), below = Covered(*button, screen);
        Vec2 out = WayInto(room, tip);
        EXPECT_LT(std::abs(out.x) + std::abs(out.y), 0.1f);
        // Up is only a wish: the tip may lie wholly above or wholly below the button, but may not
        // overlap it in height.
        EXPECT_TRUE(tip.y >= below.y + below.h || tip.y + tip.h <= below.y);
      }
      Driver::Wait(0.5);
    }
  });
}
