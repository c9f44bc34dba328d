// One thing comes while another is there.
#include "game/ui/popups/Foreground.h"

#include <algorithm>

#include "engine/canvas/Stage.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UIMap.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/monetisation/store/Purchase.h"
#include "game/server/account/UIRecommendLogin.h"
#include "game/server/mail/EmailManager.h"
#include "game/server/settings/UIRate.h"
#include "game/server/settings/UISetting.h"
#include "game/social/APITeamManager.h"
#include "game/social/team/TeamScreens.h"
#include "game/social/team/UITeamAbout.h"
#include "game/start/LoadingController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/UINoInternet.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIGameReward.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"
#include "tests/game/server/Account.h"
#include "tests/game/social/Teammate.h"

namespace {

using GamePlay::GamePlayManager;

// The first lesson of the table, for tests to which any will do. The reference points into the
// table, which must be loaded and not empty.
const TutorialData& AnyLesson() { return TableManager::Instance().tableTutorialMap->configs.front(); }

// Whether anything at or below it is drawn.
bool IsSeen(const std::string& path) {
  const Node* node = Driver::Find(path);
  auto isPart = [&](const Stage::Item& item) {
    // Climbs from the drawn item towards the root. It ends at the wanted node, or at null if the
    // item lies elsewhere; an item with no alpha counts as unseen even in the right place.
    const Node* at = &item.graphic->node();
    while (at && at != node) at = at->parent();
    return at && item.alpha > 0;
  };
  // A path that finds nothing gives false before the items are looked at; otherwise the null node
  // would match the climb's end.
  return node && std::ranges::any_of(Stage::Items(), isPart);
}

// Returns while the loading screen is still there, 0.2 s after it came, so that callers can act in
// the middle of the change from map to level. A failed ASSERT in here leaves this function and not
// the test that called it.
void BeginLevel() {
  Driver::Tap("UIMap/btnPlay2");
  Driver::Until("UILevelGoal/btnPlay", 5);
  Driver::Wait(1);
  Driver::Tap("UILevelGoal/btnPlay");
  ASSERT_TRUE(WaitFor(&LoadingController::Instance));
  Driver::Wait(0.2);
}

}  // namespace

TEST(Foreground, WhatWasBoughtIsShownThoughALessonWaitsForItsTurn) {
  OnMap([] {
    UIUtils::OpenSmallIAP(10);
    TutorialMapManager::Instance().InitTutorialData(AnyLesson());
    // The lesson was handed over just before and no frame passes until the check, so the reward
    // has to open within this call.
    PurchaseArrival::Show({{RewardType::Gem, 5}}, {}, true);
    EXPECT_TRUE(UIUtils::gameReward);
  });
}

TEST(Foreground, ALevelThatBeginsIsPlayedBeforeAMailSetsTheBalances) {
  GameServer server;
  Phone phone(server, 8);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    server.Steer(R"({"mails":[{"email_type":4,"gift":{"reward":[{"type":1,"number":70}],"res":[]}}]})");
    BeginLevel();
    // The mail is fetched while the level is loading, which is when taking the player back to the
    // map would do harm.
    EmailManager::FetchNewEmailData();
    Driver::Wait(10);
    EXPECT_TRUE(GameUtils::InSceneGamePlay());
    EXPECT_TRUE(GamePlayManager::Instance()->inGame);
    // The gift is still held back after ten seconds in the level. Back on the map the balance
    // becomes 70 itself, whatever it was before.
    EXPECT_NE(DataManager::Get().GetGem(), 70);
    LevelResult::BackToMap();
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetGem() == 70; }));
  });
}

TEST(Foreground, ATeamThatIsLateIsAwaitedAndThenShown) {
  GameServer server;
  Teammate other(server);
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    // The answer takes 15 s, so the tap after 10 s falls into the wait and the team's screen opens
    // after it.
    server.Steer(R"({"faults": [{"path": "/team/get_team_info", "late": 15}]})");
    Social::TeamScreens::OpenTeam(other.team);
    Driver::Wait(10);
    EXPECT_THROW(Driver::Tap("UIMap/btnPlay2"), DriverError) << "a level would begin below the team";
    EXPECT_TRUE(WaitFor([] { return Popups::IsOpen<Social::UITeamAbout>(); }));
  });
}

TEST(Foreground, NothingOfALevelIsLeftForTheNextPlayer) {
  GameServer server;
  Phone phone(server, 8);
  phone.Run([&] {
    Arrive();
    SignIn();
    WaitForQuietMap();
    BeginLevel();
    APIServerManager::Instance().DoLogOut();
    // Logging out ends in another login without a social account, so both are awaited before
    // looking at what the next player sees.
    ASSERT_TRUE(WaitFor([] { return !IsSocial() && IsLoggedIn(); }));
    Driver::Wait(10);
    ASSERT_TRUE(GameUtils::InSceneMap());
    // The level was still loading at the logout. Neither its state nor its canvas may turn up on
    // the new player's map, even ten seconds later.
    EXPECT_FALSE(GamePlayManager::Instance()->inGame);
    EXPECT_FALSE(Driver::IsShown("UiCanvasGameplay/topBar"));
    EXPECT_FALSE(Driver::IsShown("UIGoal"));
  });
}

TEST(Foreground, ANoticeStaysOutBetweenPopupsThatFollowEachOther) {
  OnMap([] {
    Popups::Open<UINoInternet>();
    Driver::Wait(1);
    bool hasCome = false;
    // A popup is open, so the callback is kept for later instead of running here.
    Foreground::WhenFree([&] { hasCome = true; });
    PopupManager::Instance().CloseAllPopups();
    // Waits for the moment when no popup is counted any more, then opens the next one 0.1 s later.
    // Such a short gap must not count as free, or the notice would land between two popups that
    // belong together.
    ASSERT_TRUE(WaitFor([] { return !Foreground::Has(Foreground::Popup); }, 1));
    Driver::Wait(0.1);
    Popups::Open<UISetting>();
    Driver::Wait(1);
    EXPECT_FALSE(hasCome);
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(1);
    // With nothing following, one second is enough for the callback to run.
    EXPECT_TRUE(hasCome);
  });
}

TEST(Foreground, ALateNoticeHoldsTheLevel) {
  InLevel(8, [](GamePlayManager& level) {
    Driver::Wait(3);
    ASSERT_FALSE(level.isPaused);
    UIUtils::UnExpectedErrorNotice();
    Driver::Wait(1);
    EXPECT_TRUE(level.isPaused);
    Driver::Tap("UIMsgBox/btnYes");
    // Far shorter than the box takes to close, so this tells a level that goes on at the tap from
    // one that waits for the box to vanish.
    Driver::Wait(0.05);
    EXPECT_FALSE(level.isPaused) << "it goes on as the box begins to close";
  });
}

TEST(Foreground, TheMapStaysAwayBelowASecondGift) {
  OnMap([] {
    auto claim = [] {
      Driver::Until("UIGiftBox/txtTap", 5);
      Driver::Tap("UIGiftBox/btnClaim");
      // Leaves the claimed box a moment, so that the second gift is shown 0.7 s after the first
      // was claimed, when the map is about to return.
      Driver::Wait(0.7);
    };
    Rewards::Show({{RewardType::Gem, 5}});
    claim();
    Rewards::Show({{RewardType::Gem, 6}});
    Driver::Wait(3);
    ASSERT_TRUE(UIUtils::gameReward);
    // The first box's end must not bring the map back while the second is open; the map returns
    // after the second claim.
    EXPECT_FALSE(UIMap::Instance()->IsShown());
    claim();
    Driver::Wait(2);
    EXPECT_TRUE(UIMap::Instance()->IsShown());
  });
}

TEST(Foreground, ALessonEndsWithThePlayerWhoHadIt) {
  OnMap([] {
    auto& lessons = TutorialMapManager::Instance();
    lessons.CheckCustomTut2(AnyLesson().save_key);
    // Loading the data anew stands for a change of player in the middle of the lesson.
    DataSyncUtils::ReloadGameData();
    EXPECT_FALSE(lessons.IsRunning());
    Driver::Wait(5);
    // The lesson was broken off and not finished, so its data must still be there to start it
    // again.
    EXPECT_TRUE(lessons.HasTutData(AnyLesson().save_key)) << "the next player is never taught";
  });
}

TEST(Foreground, NothingComesOverTheStarsThatThePlayerGives) {
  OnMap([] {
    Device::Steer("advert", "none");
    // Asks whether an advert may come, without showing one.
    auto mayAdvertise = [] { return AllAdsManager::Instance().CheckShowInterstitialByAdsPlace("Win"); };
    Popups::Open<UIRate>();
    // Queued while the rating popup is open, so it waits for the map to be free.
    MapController::Instance()->AddAutoPopup([] { Popups::Open<UINoInternet>(); }, AutoPopup::NoAds);
    Driver::Wait(1);
    Driver::Tap("UIRate/btnRate");
    // The stars have taken the place of the popup by now. They must hold back both the queued
    // notice and the adverts until one is tapped.
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UINoInternet"));
    EXPECT_FALSE(mayAdvertise());
    Driver::Tap("Review/btnStar5");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UINoInternet"));
    EXPECT_TRUE(mayAdvertise());
  });
}

TEST(Foreground, TheGiftForLoggingInIsShownToNobodyElse) {
  InLevel(8, [](GamePlayManager&) {
    auto login = std::make_shared<APILoginResult>();
    login->success = login->firstLoginCloud = 1;
    // The reward is reported during a level, where it cannot be shown yet, and the data is
    // reloaded before the map comes. The pending gift has to go with the player it was meant for.
    FirstLoginReward::OnLogin({login, true});
    DataSyncUtils::ReloadGameData();
    LevelResult::BackToMap();
    // The full ten seconds must pass without a box, so here a timeout is the success.
    EXPECT_FALSE(WaitFor([] { return Driver::IsShown("UIGiftBox"); }, 10));
  });
}

TEST(Foreground, OneSeesThePopupInFront) {
  OnMap([] {
    Popups::Open<UISetting>();
    Driver::Wait(1);
    Popups::Open<UINoInternet>();
    Driver::Wait(0.1);
    // The lower popup is still open but no longer drawn, already 0.1 s after the other came.
    EXPECT_FALSE(IsSeen("UISetting/frame"));
    EXPECT_TRUE(IsSeen("UINoInternet/frame"));
    Driver::Wait(1);
    Driver::Tap("UINoInternet/btnClose");
    Driver::Wait(0.05);
    EXPECT_TRUE(IsSeen("UISetting/frame")) << "it is back as the other begins to close";
    Driver::Wait(0.5);
    // A panel inside a popup is no popup.
    Driver::Tap("UISetting/btnGiftCode");
    Driver::Wait(0.5);
    // The panel hides the rest of its own popup in the same way, and leaving it brings that back
    // without closing the popup.
    EXPECT_FALSE(IsSeen("UISetting/btnGiftCode"));
    EXPECT_TRUE(IsSeen("popupClaim/frame"));
    Driver::Tap("popupClaim/btnLeave");
    Driver::Wait(0.5);
    EXPECT_TRUE(IsSeen("UISetting/btnGiftCode"));
    Driver::Tap("UISetting/btnClose");
    Driver::Wait(1);
    // What fills the screen stays below a notice.
    UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    Driver::Wait(2);
    Popups::Open<UINoInternet>();
    Driver::Wait(0.5);
    // Unlike the settings above, the shop is still drawn with a notice in front of it.
    EXPECT_TRUE(IsSeen("UIShop/btnClose"));
  });
}
