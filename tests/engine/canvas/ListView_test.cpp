/*
 * Checks a list that makes rows as they come into sight and reuses their nodes, together with the
 * scrolling beneath it. The fixture shows a list of 300 by 200 whose rows come from a callback
 * that notes the asked index and looks up the height in a table. A test changes that table before
 * it calls Init, then moves the list by code, finger or wheel and compares places. RowPlace counts
 * down from the list's upper edge, so it turns negative once a row's top has gone out above.
 */
#include "engine/canvas/ListView.h"

#include <gtest/gtest.h>

#include <numeric>
#include <utility>

#include "engine/canvas/Fingers.h"
#include "engine/canvas/Stage.h"
#include "tests/engine/canvas/Widgets.h"

namespace {

struct Fixture : testing::Test {
  EngineTest engine;
  std::vector<float> heights = std::vector<float>(100, 50);
  std::vector<int> asked;
  Ref<ListView> list;

  Fixture() {
    Screen::SetSize(1920, 1080);
    Node& screen = ShowScreen(R"(<ListView name="list" size="300 200"><Node name="content" size="300 10">
        <Button name="row" with="Image" size="300 50"/><Node name="head" size="300 80"/></Node></ListView>)");
    list = screen.Find("list")->GetComponent<ListView>();
  }
  // The index is noted before the height is looked at, so a row that is left out counts as asked
  // too. Exactly 80 picks the head template.
  Node* MakeRow(int index) {
    asked.push_back(index);
    if (heights[static_cast<size_t>(index)] <= 0) return nullptr;
    Node* row = list->NewRow(heights[static_cast<size_t>(index)] == 80 ? "head" : "row");
    row->SetSize({300, heights[static_cast<size_t>(index)]});
    return row;
  }
  void Init(int count) {
    list->Init(count, list.Get(), [this](int index) { return MakeRow(index); });
  }
  std::string Shown() {
    std::string text;
    for (Node* row : list->ShownRows()) text += std::to_string(list->IndexOf(*row)) + " ";
    return text;
  }
  size_t NodeCount() { return list->content->children().size(); }
};
using ListViewTest = Fixture;

}  // namespace

TEST_F(ListViewTest, MakesTheRowsInSightDuringItsSetUpAndReusesThem) {
  Init(100);
  EXPECT_EQ(Shown(), "0 1 2 3 ");
  EXPECT_TRUE(list->ShownRow(3)->IsActive());
  EXPECT_EQ(list->ShownRow(50), nullptr);
  EXPECT_EQ(Driver::Find("row(2)"), list->ShownRow(2));
  // Position 1 is the start and 0 the end. The way is 100 * 50 - 200 = 4800, so a step moves 48,
  // less than a row, and no row is jumped over. The node limit is two templates plus seven rows.
  for (float y = 1; y >= 0; y -= 0.01f) list->SetVerticalPosition(y);
  EXPECT_TRUE(list->IsAtEnd());
  EXPECT_LE(NodeCount(), 2u + 7u);
  EXPECT_LE(asked.size(), 100u + 7u);
}

TEST_F(ListViewTest, JumpsToRowsOfAnyHeight) {
  // The second formula gives 30 to 110 in steps of 20 and so misses 80: the head template stays
  // with multiples of 7. Row 8 gets 30 + 3 * 20 = 90.
  for (size_t i = 0; i < heights.size(); ++i)
    heights[i] = i % 7 == 0 ? 80 : 30 + static_cast<float>(i % 5) * 20;
  heights[10] = 0;  // a row that its maker leaves out
  Init(100);
  for (int index : {60, 3, 95, 40, 41, 9, 99}) {
    list->MoveToIndex(index, 20);
    float place = list->RowPlace(index);
    // Row 99 is 110 high and cannot rise to 20: with the list at its end, its top rests at 200 -
    // 110 = 90.
    if (index < 95) {
      EXPECT_NEAR(place, 20, 1) << index;
    }
    ASSERT_TRUE(list->ShownRow(index)) << index;
    // What stands in the tree agrees with what the list says.
    Node* row = list->ShownRow(index);
    // Takes the row's top edge through world space into the list's own, where y grows upward and
    // the upper edge lies at 100. A place of 20 reads as y = 80.
    Vec2 top = list->node().WorldMatrix().Inverse() *
               (row->WorldMatrix() * Vec2{0, row->LocalRect().y + row->LocalRect().h});
    EXPECT_NEAR(100 - top.y, place, 1) << index;
  }
  list->MoveToIndex(100);
  EXPECT_TRUE(list->IsAtEnd());
  EXPECT_NEAR(list->RowPlace(99) + heights[99], 200, 1);
  list->MoveToIndex(-1);
  EXPECT_TRUE(list->IsAtStart());
  // Going up through rows never measured, what is seen does not leap.
  list->MoveToIndex(70);
  for (int i = 0; i < 40; ++i) {
    Ref<Node> first = list->ShownRows()[1];
    int index = list->IndexOf(*first);
    float before = list->RowPlace(index);
    Input::Wheel(0.1f, {960, 540});
    App::Step(0.3);
    // The node may have been given to another row during the step, and then the two places cannot
    // be compared.
    if (list->IndexOf(*first) == index) {
      EXPECT_NEAR(list->RowPlace(index) - before, 18, 1);
    }
  }
}

TEST_F(ListViewTest, RefreshesWhatIsShownWithoutMovingOrSwappingNodes) {
  Init(100);
  list->MoveToIndex(20);
  Node* row = list->ShownRow(21);
  asked.clear();
  list->RefreshAllShown();
  EXPECT_EQ(asked, (std::vector{20, 21, 22, 23}));
  EXPECT_EQ(list->ShownRow(21), row);
  EXPECT_NEAR(list->RowPlace(20), 0, 0.1f);
  // 22 rows are 1100 high, so the view can begin at 900 at the latest, which is row 18. The call
  // with 90 leaves out the false and lands at the start again.
  list->SetItemCount(22, false);
  EXPECT_EQ(Shown(), "18 19 20 21 ");
  EXPECT_TRUE(list->IsAtEnd());
  list->SetItemCount(90);
  EXPECT_EQ(Shown(), "0 1 2 3 ");
  list->SetItemCount(0);
  EXPECT_EQ(Shown(), "");
}

TEST_F(ListViewTest, AMakerMayChangeTheListThatItFills) {
  int rounds = 0;
  list->Init(50, list.Get(), [&](int index) {
    // Runs inside Init, while row 2 is being made. The row returned afterwards lies beyond the new
    // count and must not be shown.
    if (index == 2 && rounds++ == 0) list->SetItemCount(2);
    return MakeRow(index);
  });
  EXPECT_EQ(Shown(), "0 1 ");
  EXPECT_EQ(list->ItemCount(), 2);
}

TEST_F(ListViewTest, AFingerDragsItAndTapsItsButtons) {
  Init(100);
  int taps = 0, drags = 0;
  list->ShownRow(1)->GetComponent<Button>()->AddListener([&] { ++taps; });
  list->onBeginDrag.Add([&] { ++drags; });
  Driver::Tap("row(1)");
  EXPECT_EQ(taps, 1);
  Driver::Drag({0, -50}, {0, 60}, 0.2);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(drags, 1);
  float left = list->RowPlace(0);
  EXPECT_LT(left, -90);
  Driver::Wait(3);
  float rest = list->RowPlace(0);
  EXPECT_LT(rest, left - 50);  // it went on by itself, and came to rest
  Driver::Wait(0.2);
  EXPECT_EQ(list->RowPlace(0), rest);
  // Pulled beyond its start it comes back.
  list->MoveToIndex(0);
  Driver::Drag({0, 0}, {0, -90});
  EXPECT_GT(list->RowPlace(0), 10);
  Driver::Wait(2);
  EXPECT_NEAR(list->RowPlace(0), 0, 0.5f);
  list->SetLocked(true);
  Driver::Drag({0, -50}, {0, 60});
  EXPECT_NEAR(list->RowPlace(0), 0, 0.5f);
}

TEST_F(ListViewTest, ATouchStopsItAndTapsNothing) {
  Init(100);
  int taps = 0;
  for (Node* row : list->ShownRows()) row->GetComponent<Button>()->AddListener([&] { ++taps; });
  Driver::Drag({0, -50}, {0, 60}, 0.1);
  Driver::Wait(0.1);
  float gliding = list->RowPlace(0);
  Input::PointerDown({960, 540});
  Driver::Wait(0.3);
  EXPECT_EQ(list->RowPlace(0), gliding);
  Input::PointerUp({960, 540});
  EXPECT_EQ(taps, 0);
  Driver::Press({0, 0});
  EXPECT_EQ(taps, 1) << "now it stands still";
  // Stopped while it comes back from beyond its start, it still does.
  list->MoveToIndex(0);
  Driver::Drag({0, 0}, {0, -90});
  Driver::Press({0, 0});
  Driver::Wait(2);
  EXPECT_NEAR(list->RowPlace(0), 0, 0.5f);
  EXPECT_EQ(taps, 1);
}

TEST_F(ListViewTest, AFingerMayTremble) {
  Init(100);
  int taps = 0;
  list->ShownRow(1)->GetComponent<Button>()->AddListener([&] { ++taps; });
  struct {
    float tip, moved;
    bool isTap;
  } cases[] = {{0, 17, true}, {0, 19, false}, {120, 23, true}, {120, 25, false}};
  for (auto [tip, moved, isTap] : cases) {
    Fingers::tip = tip;
    list->MoveToIndex(0);
    Vec2 at = Stage::ToScreen(*list->ShownRow(1)) * Vec2{};
    Input::PointerDown(at);
    Input::PointerMove(at + Vec2{0, moved});
    // The finger is lifted where it went down, so the farthest it strayed decides and not the
    // distance at the end.
    Input::PointerUp(at);
    EXPECT_EQ(std::exchange(taps, 0), isTap) << moved << " pixels with a tip of " << tip;
  }
  Fingers::tip = 0;
}

TEST_F(ListViewTest, AWheelTurnedFastLosesNothingOfItsWay) {
  Init(100);
  // What is left of one click's way when the next click comes must be added to it: 5 * 180 = 900.
  for (int click = 0; click < 5; ++click) {
    Input::Wheel(-1, {960, 540});
    App::Step(0.02);
  }
  Driver::Wait(0.5);
  EXPECT_NEAR(list->RowPlace(0), -5 * 180, 1);
}

TEST(ScrollRect, PositionsCountFromTheBottomAndBringChildrenIntoView) {
  EngineTest engine;
  Node& screen = ShowScreen(R"(<ScrollRect name="area" size="200 100">
      <VerticalLayout name="content" size="200 0" fit="true">
        <Node size="200 100"/><Node name="second" size="200 100"/><Node name="last" size="200 100"/>
      </VerticalLayout></ScrollRect>)");
  auto* area = screen.Find("area")->GetComponent<ScrollRect>();
  Layout::Update();
  EXPECT_EQ(area->VerticalPosition(), 1);
  std::vector<float> heard;
  area->onScroll.Add([&](Vec2 position) { heard.push_back(position.y); });
  // The content is 300 high in a view of 100, which leaves a way of 200. Counted from the bottom,
  // the second child needs 100 of it, hence 0.5.
  area->SetVerticalPosition(0);
  area->ScrollTo(*screen.Find("second"));
  EXPECT_EQ(heard, (std::vector<float>{0, 0.5f}));
  area->MoveTo(*screen.Find("last"), 0.5f);
  Driver::Wait(0.6);
  EXPECT_EQ(area->VerticalPosition(), 0);
  // With less content the view does not stay on emptiness.
  World::Destroy(screen.Find("last"));
  App::Step(0.01);
  Layout::Update();
  EXPECT_EQ(area->VerticalPosition(), 0);
  EXPECT_NEAR((screen.Find("second")->WorldMatrix() * Vec2{}).y, (area->node().WorldMatrix() * Vec2{}).y,
              1e-3f);
}
