// Where the map's buttons stand, and what tells of those that have no room.
#include <gtest/gtest.h>

#include <fstream>
#include <map>

#include "SourceFolder.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "game/map/AutoCheckScrollBtn.h"
#include "game/map/MapButton.h"
#include "game/map/UIMap.h"
#include "tests/game/Player.h"

// Width and height, from the long 844 x 390 to the squarer 1024 x 768.
static constexpr std::pair<int, int> kSizes[] = {{844, 390}, {1280, 720}, {1024, 768}, {1280, 800}};

// Whether a finger reaches all of it.
static bool IsInSight(const Node& face) {
  // Tries nine points, from 5 to 95 percent of the face in both directions. Each has to lie in the
  // safe area, and what is picked there must belong to the same button as the face. One corner
  // that is cut off or covered by a neighbour is enough for false. The layout is updated first, as
  // the rectangle would otherwise be that of an earlier arrangement.
  Layout::Update();
  Rect rect = face.LocalRect();
  for (float x : {0.05f, 0.5f, 0.95f})
    for (float y : {0.05f, 0.5f, 0.95f}) {
      Vec2 pixel = Stage::ToScreen(face) * Vec2{rect.x + rect.w * x, rect.y + rect.h * y};
      Graphic* hit = Screen::safeArea.Contains(pixel) ? Stage::Pick(pixel) : nullptr;
      if (!hit || hit->node().GetInParents<Button>() != face.GetInParents<Button>()) return false;
    }
  return true;
}
static bool IsInSight(const std::string& button) { return IsInSight(*Driver::Find(button + "/back")); }

// Every offer and everything else that there is. They stay, as the map no longer asks them.
static void ShowAllButtons() {
  UIMap& map = *UIMap::Instance();
  map.HidePreventTouch();
  Driver::Wait(0.3);
  // Stops what the map still animates, so that no running tween moves or hides a button after it
  // has been switched on.
  Tween::KillAllOf(&map);
  for (MapButton* button : map.node().GetInChildren<MapButton>()) {
    button->node().SetActive(true);
    // The dots start out dark, so that a test can light single ones and know where a dot at an
    // arrow comes from.
    button->redDot->SetActive(false);
  }
  Layout::Update();
}

static AutoCheckScrollBtn& RightColumn() {
  return *Driver::Find("scrollBtnRight")->GetComponent<AutoCheckScrollBtn>();
}

// No day is busier than one on which the server's whole calendar runs at once.
TEST(MapColumn, ShopQuestsAndEveryEventAreInSightOnTheBusiestDay) {
  const std::map<std::string, std::string> buttonOf{{"replay", "btnReplay"},
                                                    {"tournament", "btnTournament"},
                                                    {"endless", "btnEndless"},
                                                    {"chef_race", "btnChefRace"},
                                                    {"golden_pass", "btnGoldenTicket"},
                                                    {"ocean", "btnOcean"},
                                                    {"world_tour", "btnWorldTour"},
                                                    {"tulip", "btnTulip"},
                                                    {"team_quest", "btnTeamQuest"}};
  std::vector<std::string> wanted{"btnShop",     "btnDailyQuest", "btnPhotoPuzzle",
                                  "btnMiniGame", "btnDeco",       "btnUpgrade"};
  std::ifstream file(SOURCE_FOLDER "/tools/gameserver/events.json");
  Json calendar = Json::Parse(std::string(std::istreambuf_iterator<char>(file), {}));
  // An event without an entry above makes at() throw, so whoever adds one to the calendar has to
  // name its button here.
  for (const auto& [event, days] : calendar.Members()) wanted.push_back(buttonOf.at(event));

  OnMap([&] {
    ShowAllButtons();
    for (auto [width, height] : kSizes) {
      SCOPED_TRACE(testing::Message() << width << " x " << height);
      Screen::SetSize(width, height);
      for (const std::string& button : wanted) EXPECT_TRUE(IsInSight(button)) << button;
      EXPECT_TRUE(IsInSight(*Driver::Find("btnPlay2/area")));
    }
  });
}

TEST(MapColumn, ArrowsLeadToEveryButtonAndCoverNone) {
  OnMap([] {
    ShowAllButtons();
    for (auto [width, height] : kSizes) {
      SCOPED_TRACE(testing::Message() << width << " x " << height);
      Screen::SetSize(width, height);
      AutoCheckScrollBtn& column = RightColumn();
      // A copy of the column's buttons, from which each is struck off once it has been in sight.
      // What is left at the end could not be reached by the arrows.
      std::vector<Node*> unseen = column.scrollBtn->content->children();
      EXPECT_FALSE(column.btnUp->node().IsActive());
      // The limit keeps an arrow that does not go away from holding the test forever; the check
      // after the loop fails then.
      for (int taps = 0; taps < 5; ++taps) {
        // Both sides have to agree: InSightFor gives the button itself exactly when a finger
        // reaches all of it, and another node when it does not.
        for (Node* button : column.scrollBtn->content->children())
          EXPECT_EQ(IsInSight(button->name), &column.InSightFor(*button) == button) << button->name;
        std::erase_if(unseen, [](Node* button) { return IsInSight(button->name); });
        if (!column.btnDown->node().IsActive()) break;
        EXPECT_TRUE(IsInSight(column.btnDown->node()));
        Driver::Tap("scrollBtnRight/btnDown");
        Driver::Wait(0.3);
      }
      EXPECT_TRUE(unseen.empty());
      EXPECT_FALSE(column.btnDown->node().IsActive());
      EXPECT_TRUE(IsInSight(column.btnUp->node()));
      // The column stands at its lower end now, so this has to find the way back from there.
      column.ScrollToBtn("btnOcean");
      Driver::Wait(0.2);
      EXPECT_TRUE(IsInSight("btnOcean"));
    }
  });
}

TEST(MapColumn, AnArrowStandsInForWhatIsOutOfSight) {
  OnMap([] {
    ShowAllButtons();
    auto tell = [](const std::string& button) {
      Driver::Find(button)->GetComponent<MapButton>()->redDot->SetActive(true);
      Layout::Update();
    };
    // This button is in sight without scrolling, so its own dot is enough and neither arrow gets
    // one. The next button lies further down, and the lower arrow has to show the dot for it.
    tell("btnOcean");
    EXPECT_FALSE(Driver::IsShown("dotDown") || Driver::IsShown("dotUp"));
    tell("btnWatchAds");
    EXPECT_TRUE(Driver::IsShown("scrollBtnRight/dotDown"));

    Node& last = *Driver::Find("btnWatchAds");
    last.GetComponent<MapButton>()->ShowAnimClaim(20, 0);
    Vec2 landed;
    // Follows the token frame by frame until it is gone; the place noted last is where it landed.
    // As its button is out of sight, that has to be the lower arrow.
    while (const Node* token = Driver::Find("ScoreToken")) {
      landed = token->WorldPosition();
      App::Step(Driver::kFrame);
    }
    EXPECT_LT((landed - Vec2(RightColumn().btnDown->node().WorldPosition())).Length(), 0.1f);

    // Now the roles are reversed: the last button is in sight, while btnOcean, whose dot is still
    // lit, has gone out at the top. So the dot moves from the lower arrow to the upper one.
    RightColumn().ScrollToButtonMap(last);
    EXPECT_TRUE(IsInSight("btnWatchAds"));
    EXPECT_FALSE(Driver::IsShown("dotDown"));
    EXPECT_TRUE(Driver::IsShown("scrollBtnRight/dotUp"));
  });
}

TEST(MapColumn, StandsStillWhileAButtonBounces) {
  for (int level : {3, 21})
    OnMap([=] {
      DataManager::Get().GetDataMap(1).SetLevel(level);
      UIMap::Instance()->RefreshButtonOnMap();
      Layout::Update();
      std::map<Node*, Vec2> places;
      for (MapButton* button : UIMap::Instance()->node().GetInChildren<MapButton>(false))
        places[&button->node()] = button->node().WorldPosition();
      // The second button to bounce depends on the level: btnAchievement at 3, btnFashion at 21.
      for (const char* name : {"btnDeco", level > 3 ? "btnFashion" : "btnAchievement"}) {
        Driver::Find(name)->SetScale(1.2f);
        // The bouncing buttons themselves are not judged, only that the others keep their places.
        places.erase(Driver::Find(name));
      }
      Layout::Update();
      for (auto [button, place] : places)
        EXPECT_LT((Vec2(button->WorldPosition()) - place).Length(), 0.01f) << button->name;
      // A column that took the larger scale for a larger height would believe it had run out of
      // room and show its arrows.
      EXPECT_FALSE(Driver::IsShown("UIMap/btnDown") || Driver::IsShown("UIMap/btnUp"));
    });
}
