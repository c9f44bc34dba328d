/*
 * Opens a dropdown by tapping it, then closes it once by a choice and once by a press elsewhere.
 * Only the choice may reach onChange.
 */
#include "engine/canvas/Dropdown.h"

#include <gtest/gtest.h>

#include "tests/engine/canvas/Widgets.h"

TEST(Dropdown, OpensAboveWhatFollowsAndClosesWithAChoiceOrATapElsewhere) {
  EngineTest engine;
  // The panel hangs 100 under the dropdown, at height 100, just where the later button "below"
  // lies, so it can be tapped only if it opens above its followers.
  Node& screen = ShowScreen(R"(<Node>
      <Dropdown name="mode" with="Image" size="200 50" at="0 200">
        <Text name="caption" size="200 50"/>
        <VerticalLayout name="panel" size="200 0" fit="true" at="0 -100">
          <Button name="option" with="Image" size="200 50"><Text size="200 50"/></Button>
        </VerticalLayout>
      </Dropdown>
      <Image name="later" size="900 900" raycast="false"/><Button name="below" with="Image" size="300 60" at="0 100"/></Node>)");
  auto* mode = screen.Find("mode")->GetComponent<Dropdown>();
  std::vector<int> heard;
  mode->onChange.Add([&](int value) { heard.push_back(value); });
  mode->SetOptions({"coins", "smiles", "dishes"});
  Driver::Tap("mode");
  // Options count from zero, so this is "smiles".
  Driver::Tap("option(1)");
  EXPECT_EQ(Driver::TextOf("mode"), "smiles");
  EXPECT_EQ(heard, (std::vector{1}));
  EXPECT_FALSE(mode->IsOpen());
  Driver::Tap("mode");
  EXPECT_TRUE(Driver::IsShown("option(2)"));
  Driver::Press({0, -400});
  EXPECT_FALSE(Driver::IsShown("option(2)"));
  EXPECT_EQ(heard.size(), 1u);
}
