// What stands around the map: the star box, the side menu, the balances.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "game/data/tables/TableStarGift.h"
#include "game/map/StarGiftManager.h"
#include "game/map/UIMap.h"
#include "game/map/UIStarGiftBox.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"

static DataMap& Rest1() { return DataManager::Get().GetDataMap(1); }

TEST(StarGift, AWonLevelFillsTheBoxAndItsGiftIsThePlayersAtOnce) {
  InLevelOf(1, 5, [](GamePlay::GamePlayManager& level) {
    // Two of the three stars for the first gift, so that this win completes it.
    Rest1().SetStarGift(2);
    level.HandleGameWin();
    EXPECT_EQ(Rest1().StarGift(), 3);
    Driver::Wait(6);
    Driver::Tap("UIGameWin/btnGreat");
    Driver::Until("UIMap/starGiftBox/root", 20);
    Driver::Wait(0.5);
    EXPECT_EQ(Driver::TextOf("starGiftBox/txtCurrentStars"), "2/3");

    int gems = CurrencyManager::GetGem(), coins = CurrencyManager::GetCoin(1);
    // Goes on by single frames, 600 at most, and stops in the one in which the stage leaves zero.
    // A longer wait would not show whether the gift was credited in that same frame.
    for (int i = 0; i < 60 * 10 && Rest1().StarStage() == 0; ++i) App::Step(Driver::kFrame);
    EXPECT_EQ(Driver::TextOf("starGiftBox/txtCurrentStars"), "3/3");
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 20) << "in the frame of the mark";
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 100);

    Driver::Until("UIGiftBox/txtTap", 10);
    // The balance already holds the 20 gems while the bar still shows the old number. It catches
    // up after the gift has been claimed.
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), std::to_string(gems)) << "they are yet to fly there";
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_EQ(Driver::TextOf("UIMap/txtGem"), std::to_string(gems + 20));
    EXPECT_EQ(Driver::TextOf("starGiftBox/txtCurrentStars"), "0/4");
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 20) << "and only once";
  });
}

TEST(StarGift, GiftsComeOneAtATimeAndGoOnForEver) {
  auto table = std::make_shared<TableStarGift>();
  GameRewardItem gem;
  gem.type = RewardType::Gem;
  gem.number = 7;
  table->random_rewards = {gem};
  // The first gift of restaurant 2 is due at 5 stars, the second at 30. The last row repeats: one
  // more gift for every 10 stars, at 40, 50 and so on, taken from random_rewards.
  table->star_gift_dict["rest2"] = {1, {{0, 1, 5, 0, {gem}}, {1, 2, 30, 0, {gem}}, {-1, 100, 0, 10, {}}}};
  table->star_gift_dict["rest_all"] = {0, {{0, 1, 5, 0, {gem}}}};
  OnMap([&] {
    StarGiftManager::SetStarGiftDict(table);
    DataMap& rest = DataManager::Get().GetDataMap(2);
    struct Case {
      int stars, gifts;
      const char* shown;  // after them
    };
    int given = 0;
    // The stars are totals, and one check gives one gift at most. With 39 stars the first check
    // gives the gift due at 5 and leaves 39 - 5 = 34 of the 25 up to the next. The second check
    // gives the one due at 30 and leaves 9 of 10, and the third gives nothing. At 55 the gift due
    // at 50 is given, which leaves 5 of 10.
    for (const Case& one : {Case{4, 0, "4/5"},
                            {39, 1, "34/25"},
                            {39, 1, "9/10"},
                            {39, 0, "9/10"},
                            {40, 1, "0/10"},
                            {49, 0, "9/10"},
                            {55, 1, "5/10"}}) {
      SCOPED_TRACE(one.stars);
      rest.SetStarGift(one.stars);
      int gems = CurrencyManager::GetGem();
      StarGiftManager::CheckAutoPopupGiftBox();
      EXPECT_EQ(CurrencyManager::GetGem(), gems + 7 * one.gifts);
      // The sum grows within the expectation, so the stage has to rise by just the gifts of this
      // case.
      EXPECT_EQ(rest.StarStage(), given += one.gifts);
      UIStarGiftBox::Instance()->Init();
      EXPECT_EQ(Driver::TextOf("starGiftBox/txtCurrentStars"), one.shown);
    }
    // Those that repeat are drawn anew each time.
    for (gem.number = 1; gem.number <= 50; ++gem.number) table->random_rewards.push_back(gem);
    // Ten more gifts fall due, at 60 to 150 stars, from a list that now holds amounts from 1 to
    // 50. Equal amounts count once in the set, so a single draw used again and again would leave
    // only one.
    std::set<int> drawn;
    for (int stars = 60; stars < 160; stars += 10) {
      rest.SetStarGift(stars);
      int gems = CurrencyManager::GetGem();
      StarGiftManager::CheckAutoPopupGiftBox();
      drawn.insert(CurrencyManager::GetGem() - gems);
    }
    EXPECT_GT(drawn.size(), 3u);

    // Restaurant 1 has no entry of its own in the table, so rest_all applies: a single gift at 5
    // stars and none that repeats. The first added star reaches 5, the second must be dropped.
    DataMap& other = Rest1();
    other.SetStarGift(4);
    StarGiftManager::AddStar(1);
    StarGiftManager::AddStar(1);
    EXPECT_EQ(other.StarGift(), 5) << "no stars beyond the last gift of a restaurant whose gifts end";
    EXPECT_TRUE(StarGiftManager::IsCompleteAllStage(1));
  });
}

TEST(StarGift, ShowsWhatIsInItAndWhatIsMissing) {
  OnMap([] {
    Driver::Tap("starGiftBox/btnGift");
    EXPECT_TRUE(Driver::IsShown("starGiftBox/rewardBubble"));
    // Nobody closes the bubble; it has to go by itself.
    Driver::Wait(2.5);
    EXPECT_FALSE(Driver::IsShown("starGiftBox/rewardBubble"));
    Driver::Tap("starGiftBox/btnMain");
    EXPECT_NE(Driver::TextOf("UIMap/txtMsg").find("5"), std::string::npos);
  });
}

TEST(MapMenu, Unfolds) {
  OnMap([] {
    Rest1().SetLevel(8);
    UIMap::Instance()->RefreshButtonOnMap();
    // A button in the folded menu refuses the tap, which the driver reports by throwing. After
    // unfolding, the same tap goes through.
    EXPECT_THROW(Driver::Tap("menu/btnWorldMap"), DriverError) << "folded";
    Driver::Tap("menu/btnMenu");
    Driver::Wait(0.5);
    Driver::Tap("menu/btnWorldMap");
    Driver::Until("UINavi/btnClose", 3);
  });
}

TEST(MapScreen, ItsBarCatchesUpWithWhatWasGrantedSilently) {
  OnMap([] {
    UIMap& map = *UIMap::Instance();
    // While touch is prevented the bar has to keep its old number, since the missing gems may
    // still be flying towards it. Once that is lifted it takes over the balance, 100 + 7 = 107.
    map.ShowPreventTouch();
    CurrencyManager::AddGem(7, false);
    CurrencyManager::AddCoin(1, 200, false);
    Driver::Wait(2.5);
    EXPECT_EQ(Driver::TextOf("UIMap/txtGem"), "100") << "they may be on their way";
    map.HidePreventTouch();
    Driver::Wait(2.2);
    EXPECT_EQ(Driver::TextOf("UIMap/txtGem"), "107");
    EXPECT_EQ(Driver::TextOf("UIMap/txtCoin"), std::to_string(CurrencyManager::GetCoin(1)));
  });
}

TEST(MapScreen, CountsTheDaysOnWhichSomebodyPlays) {
  Play play;
  play.RunEngine([] { Rest1().SetLevel(3); });
  // Each round starts the app again on the same save, one day of 86,400,000 ms later. The first
  // and the second day give 0, and only the third gives 1.
  for (int day = 0; day < 3; ++day) {
    play.Run([&] {
      Driver::Until("UIMap/btnPlay2", 30);
      Driver::Wait(0.1);
      EXPECT_EQ(UserSegmentManager::Instance().GetDailyLoginCount(), day == 2 ? 1 : 0)
          << "the second day counts from nothing";
    });
    *play.settings.startTime += 86'400'000;
  }
}

TEST(MapScreen, ComesBackWholeAfterTheWindowChangedItsShape) {
  OnMap([] {
    auto place = [] {
      Layout::Update();
      return Driver::Find("UIMap/heartRoot")->WorldPosition();
    };
    // Noted before anything opens. The window changes its shape under the open popup and changes
    // back after it has closed, so a place remembered for the one shape must not be used in the
    // other.
    Vec3 home = place();
    PopupManager::Instance().OpenPopup(UIConstants::UISetting);
    Driver::Wait(1);
    Screen::SetSize(1024, 768);
    Driver::Tap("UISetting/btnClose");
    Driver::Wait(1);
    Screen::SetSize(1280, 720);
    Driver::Wait(0.1);
    EXPECT_NEAR(place().x, home.x, 0.01);
    EXPECT_NEAR(place().y, home.y, 0.01);
  });
}

TEST(MapScreen, ALessonFindsItsButtonsThoughTheyWereJustLeaving) {
  OnMap([] {
    Driver::Wait(2);
    UIMap::Instance()->HideUI();
    // Follows at once, with no frame in between, so that showing has to win over a leaving that
    // has only just begun.
    UIMap::Instance()->ForceShowUIMap();
    Driver::Wait(1);
    Driver::Tap("UIMap/btnPlay2");
  });
}

TEST(MapScreen, OneHintIsSeenAndTheNextTapTakesIt) {
  OnMap([] {
    auto hints = [] {
      // A hint that has been replaced can still be found while it is being destroyed, so it is not
      // counted.
      return std::ranges::count_if(World::FindComponents<HintText>(),
                                   [](const HintText* hint) { return !hint->node().IsDestroying(); });
    };
    Driver::Tap("starGiftBox/btnMain");
    EXPECT_EQ(hints(), 1);
    // Both follow in the same frame, without waiting for the hint before them to end. Each has to
    // take the place of the previous one.
    for (const char* button : {"UIMap/btnDeco", "UIMap/btnShop"})
      UIMap::Instance()->ShowHint(Present(Driver::Find(button)), "unlock_text", {});
    EXPECT_EQ(hints(), 1) << "quickly one after another";
    Driver::Wait(1);
    // Aimed at no button: the press alone has to remove the hint.
    Driver::Press({0, 0});
    EXPECT_EQ(hints(), 0);
  });
}
