/*
 * Opens popups on the map and checks their order, their ways out and when the map may go on.
 * PopupManager keeps the open ones in uiPool, and MapController holds queued auto popups until the
 * pool has been empty for a moment; many tests count such an auto popup to learn whether the map
 * believes itself free. Closing takes time, so the waits after a tap, a Release or the back button
 * are part of what is tested: short ones look into the closing, long ones past it.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/Screen.h"
#include "game/social/team/UITeamSearch.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/widgets/Covered.h"
#include "tests/game/Player.h"

// Hands back the popup that OpenPopup passes to its callback. This works because the callback runs
// before OpenPopup returns; it writes to a local variable here and must not run later. If no popup
// is made, the result is null.
static UIPopup* Open(const char* name, const std::string& suffix = "") {
  UIPopup* opened = nullptr;
  PopupManager::Instance().OpenPopup(
      name, [&](UIPopup* popup) { opened = popup; }, {}, suffix);
  return opened;
}

TEST(Popup, LaterOnesLieAboveAndTheMapGoesOnAfterTheLast) {
  OnMap([] {
    int autoPopups = 0;
    // The counter shows when the map goes on: it must stay 0 as long as either popup is open.
    MapController::Instance()->AddAutoPopup([&] { ++autoPopups; }, AutoPopup::LevelGoal);
    UIPopup* first = Open(UIConstants::UIReward);
    UIPopup* second = Open(UIConstants::UINoInternet);
    EXPECT_EQ(second->GetCurrentPopupSortingOrder(), first->GetCurrentPopupSortingOrder() + 1);
    Driver::Wait(0.5);
    Driver::Tap("UINoInternet/btnClose");
    Driver::Wait(0.5);
    EXPECT_EQ(autoPopups, 0);
    Driver::Tap("UIReward/btnClose");
    Driver::Wait(0.2);  // gone after 0.12 s
    EXPECT_TRUE(PopupManager::Instance().uiPool.empty());
    // The pool is empty at 0.2 s, yet the map still waits a little in case another popup follows.
    // It goes on by 0.25 s.
    EXPECT_EQ(autoPopups, 0);
    Driver::Wait(0.05);
    EXPECT_EQ(autoPopups, 1);
  });
}

TEST(Popup, ToldTwiceToCloseItCallsBackOnce) {
  OnMap([] {
    int closed = 0;
    UIPopup* popup = Open(UIConstants::UIReward);
    popup->SetOnHideCallBack([&] { ++closed; });
    Driver::Wait(0.5);
    popup->OnClickBtnClose();
    // The popup is already closing from the call before, so this second way out must change
    // nothing.
    popup->OnClickBtnOutSide();
    Driver::Wait(0.5);
    EXPECT_EQ(closed, 1);
  });
}

TEST(Popup, AnIndicatorEndsWithWhatItWaitsFor) {
  OnMap([] {
    auto isShown = [] { return Driver::IsShown("UILoadIndicator"); };
    UIUtils::ShowLoadIndicator(5, {}, "a");
    UIUtils::ShowLoadIndicator(5, {}, "b");
    // The same key a second time adds no second wait: one hide for "b" ends both, and the
    // indicator stays up for "a" alone.
    UIUtils::ShowLoadIndicator(5, {}, "b");
    UIUtils::HideLoadIndicator("b");
    Driver::Wait(0.1);
    EXPECT_TRUE(isShown()) << "somebody else still waits";
    UIUtils::HideLoadIndicator("a");
    Driver::Wait(0.1);
    EXPECT_FALSE(isShown());
  });
}

TEST(Popup, TheBackButtonLeavesTheTopmostOnly) {
  OnMap([] {
    Open(UIConstants::UIReward);
    Open(UIConstants::UINoInternet);
    Driver::Wait(0.5);
    App::onBackButton();
    // The topmost is still closing at the second press. The press must not fall through to the
    // popup below, which is why UIReward is expected to remain.
    App::onBackButton();  // pressed twice
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UINoInternet"));
    EXPECT_TRUE(Driver::IsShown("UIReward"));
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_TRUE(PopupManager::Instance().uiPool.empty());
    App::onBackButton();  // nothing to leave
    EXPECT_TRUE(Driver::IsShown("UIMap"));
  });
}

TEST(Popup, TheBackButtonEndsTypingFirst) {
  OnMap([] {
    Popups::Open<Social::TeamSearch::UITeamSearch>();
    Driver::Wait(0.5);
    Driver::Tap("UITeamSearch/inputField");
    Driver::Type(" pots");  // no name begins with a space
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_FALSE(TextTarget::Focused());
    // Leaving the field also tidies the text: " pots" has become "pots". The popup itself is
    // closed by the next press.
    EXPECT_EQ(Driver::TextOf("UITeamSearch/inputField"), "pots");
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UITeamSearch"));
  });
}

TEST(Popup, TheBackButtonAnswersNoQuestion) {
  OnMap([] {
    Open(UIConstants::UIReward);
    MessageBoxData data;
    data.message = "no_internet";
    data.yesText = "OK";
    data.noText = "Cancel";
    // Takes away the cross, so yes and no are the answers left on the box.
    data.hideCloseBtn = true;
    // One assignment gives both answers the same action, which fails the test if the back button
    // picks either.
    data.chooseYes = data.chooseNo = [] { ADD_FAILURE() << "nobody chose"; };
    UIUtils::ShowMsgBox(data);
    Driver::Wait(0.6);
    App::onBackButton();
    Driver::Wait(0.6);
    EXPECT_TRUE(Driver::IsShown("UIMsgBox"));
    EXPECT_TRUE(Driver::IsShown("UIReward"));
  });
}

TEST(Popup, RulesAreLeftBeforeWhatTheyExplain) {
  OnMap([] {
    Open("Prefabs/UI/EventChefRace/UIChefRaceIntro");  // shows them by itself at first
    Driver::Wait(1.5);
    // The rules must be open before the press, or the press would close the popup itself and prove
    // nothing about the order.
    ASSERT_TRUE(Driver::IsShown("UIChefRaceIntro/row1"));
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UIChefRaceIntro/row1"));
    EXPECT_TRUE(Driver::IsShown("UIChefRaceIntro"));
  });
}

TEST(Popup, AHelpPageIsLeftBeforeItsPopup) {
  OnMap([] {
    Open("Prefabs/UI/Map/UIBackPack");
    Driver::Wait(0.6);
    Driver::Tap("UIBackPack/btnInfo");
    Driver::Wait(0.5);
    EXPECT_THROW(Driver::Tap("UIBackPack/btnClose"), DriverError) << "it lies below the page";
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UIBackPack/infoPanel"));
    EXPECT_TRUE(Driver::IsShown("UIBackPack"));
    // A popup on top of the first: the back button now has to close this one and leave the
    // backpack, just as it did with the help page inside it.
    Open(UIConstants::UIDecorateInfor);
    Driver::Wait(1.5);
    App::onBackButton();
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UIDecorateInfor"));
    EXPECT_TRUE(Driver::IsShown("UIBackPack"));
  });
}

TEST(Popup, StaysInAWindowThatBecomesNarrower) {
  OnMap([] {
    Open(UIConstants::UIDailyQuest);
    Driver::Wait(1);
    // The popup was laid out at the former width. It has to move its cross into the new window,
    // since the back button relies on that.
    Screen::SetSize(600, 720);
    App::onBackButton();  // works on a cross that is in sight
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIDailyQuest"));
    // The size belongs to the engine and not to the popup, so it is put back before the test ends.
    Screen::SetSize(1280, 720);
  });
}

TEST(Popup, ItsTitleIsInSightInAWideLowWindow) {
  OnMap([] {
    UIPopup* popup = Open("Prefabs/UI/Map/UIBackPack");
    Driver::Wait(1);
    // Both windows are much wider than they are high, 8:3 and 32:9, so height is what runs short.
    for (auto [width, height] : {std::pair{1600, 600}, {1920, 540}}) {
      Screen::SetSize(width, height);
      // The ribbon's area is measured in the popup's own coordinates, which makes it comparable
      // with the popup's rectangle. The upper edge is y + h, and the ribbon's must not lie above
      // the popup's.
      Rect title = Covered(*Driver::Find("UIBackPack/ribbon"), popup->node()),
           room = popup->node().LocalRect();
      EXPECT_LE(title.y + title.h, room.y + room.h) << width;
    }
    Screen::SetSize(1280, 720);
  });
}

TEST(Popup, OneThatOpensAtOnceKeepsTheMapWaiting) {
  OnMap([] {
    int autoPopups = 0;
    MapController::Instance()->AddAutoPopup([&] { ++autoPopups; }, AutoPopup::LevelGoal);
    Open(UIConstants::UIReward)->Release();
    // Short enough that the map has not gone on yet: the next popup arrives while the map is still
    // waiting after the first.
    Driver::Wait(0.05);
    UIPopup* next = Open(UIConstants::UIReward);
    Driver::Wait(1);
    // The wait begun by the first popup must have been dropped, or the queued one would have come
    // up over the second during this second.
    EXPECT_EQ(autoPopups, 0);
    next->Release();
    Driver::Wait(0.2);
    EXPECT_EQ(autoPopups, 1);
  });
}

TEST(Popup, NothingOfTheMapCoversARewardBox) {
  OnMap([] {
    bool isShown = false;
    MapController::Instance()->AddAutoPopup([&] { isShown = true; }, AutoPopup::SpecialOffer);
    UIPopup* shop = Open(UIConstants::UIReward);
    // The gift is asked for while another popup is open and a special offer is queued. When that
    // popup goes, the gift has to come before the offer.
    Rewards::Show({{RewardType::Gem, 5}});
    shop->Release();
    Driver::Until("UIGiftBox/txtTap", 10);
    // The box is up and the offer has not run; it gets its turn after the claim.
    EXPECT_FALSE(isShown);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_TRUE(isShown);
  });
}

TEST(Popup, SuffixesKeepTwoOfAKindApart) {
  OnMap([] {
    Open(UIConstants::UIMsgBox);
    Open(UIConstants::UIMsgBox, "res_download");
    auto& manager = PopupManager::Instance();
    // Closes just the box with this suffix; the one opened without a suffix shares its name and
    // must stay.
    manager.ClosePopups(UIConstants::UIMsgBox, nullptr, "res_download");
    Driver::Wait(0.1);
    EXPECT_TRUE(manager.IsActivePopup(UIConstants::UIMsgBox));
    EXPECT_EQ(manager.uiPool.size(), 1u);
    // A path that leads to no popup must leave nothing behind in the pool.
    manager.OpenPopup("Prefabs/UI/Map/NoSuchPopup");
    EXPECT_EQ(manager.uiPool.size(), 1u);
  });
}

TEST(Popup, AnOlderOneOfTheSameNameClosesItselfAndNotTheNewer) {
  OnMap([] {
    // The Ref lets the test ask later whether the popup still exists, which a plain pointer could
    // not tell.
    Ref<UIPopup> older(Open(UIConstants::UISetting));
    Driver::Wait(1);
    // No frame passes between this and the next opening, so the older popup is still closing when
    // one of the same name joins it. Its end has to remove itself and not whichever has the name.
    older->OnClickBtnClose();
    Open(UIConstants::UISetting);
    Driver::Wait(1);
    EXPECT_FALSE(older) << "would cover the screen unseen";
    Driver::Tap("UISetting/btnClose");
    Driver::Wait(1);
    EXPECT_TRUE(PopupManager::Instance().IsNoActivePopup());
    EXPECT_FALSE(Driver::IsShown("UISetting"));
  });
}

TEST(Popup, TwoNoticesOfOneNameAreTwo) {
  OnMap([] {
    int autoPopups = 0;
    MapController::Instance()->AddAutoPopup([&] { ++autoPopups; }, AutoPopup::SpecialOffer);
    UIPopup* first = Open(UIConstants::UIMsgBox);
    UIPopup* second = Open(UIConstants::UIMsgBox);
    // Releases the later of two boxes that share name and suffix. The name must remain active, and
    // the map must wait for the other.
    second->Release();
    Driver::Wait(1);
    EXPECT_TRUE(PopupManager::Instance().IsActivePopup(UIConstants::UIMsgBox));
    EXPECT_EQ(autoPopups, 0) << "the first is still open";
    first->Release();
    Driver::Wait(1);
    EXPECT_EQ(autoPopups, 1);
  });
}

TEST(MessageBox, EveryWayOutRunsItsOwnAction) {
  struct Case {
    const char* what;
    std::string tapped;  // empty: beside the box
    const char* runs;
    bool closes;
    // Alters the complete box that each row starts from, so a row states just what is different
    // about it.
    void (*change)(MessageBoxData&);
  };
  const Case cases[] = {
      {"yes", "UIMsgBox/btnYes", "yes", true, [](MessageBoxData&) {}},
      {"no", "UIMsgBox/btnNo", "no", true, [](MessageBoxData&) {}},
      {"close", "UIMsgBox/btnClose", "close", true, [](MessageBoxData&) {}},
      {"beside", "", "outside", true, [](MessageBoxData&) {}},
      {"yes that stays", "UIMsgBox/btnYes", "yes", false,
       [](MessageBoxData& data) { data.closeAfterChooseYes = false; }},
      {"beside, ignored", "", "", false, [](MessageBoxData& data) { data.disableClickOutSide = true; }},
      {"beside, switched off", "", "", false, [](MessageBoxData& data) { data.hideOutSideBtn = true; }},
      {"close without action", "UIMsgBox/btnClose", "", true,
       [](MessageBoxData& data) { data.chooseClose = {}; }},
  };
  OnMap([&] {
    for (const Case& test : cases) {
      SCOPED_TRACE(test.what);
      // The actions append to this text instead of setting it, so a tap that ran two of them, or
      // one twice, would give something like "yesoutside" and fail.
      std::string ran;
      MessageBoxData data;
      data.title = "notice";
      data.message = "no_internet";
      data.yesText = "OK";
      data.noText = "Cancel";
      data.chooseYes = [&] { ran += "yes"; };
      data.chooseNo = [&] { ran += "no"; };
      data.chooseClose = [&] { ran += "close"; };
      data.chooseOutside = [&] { ran += "outside"; };
      test.change(data);
      UIUtils::ShowMsgBox(data);
      Driver::Wait(0.6);
      // A row without a path presses a point far to the left, beside the box.
      if (test.tapped.empty())
        Driver::Press({-850, 0});
      else
        Driver::Tap(test.tapped);
      Driver::Wait(0.3);
      EXPECT_EQ(ran, test.runs);
      // A row with closes set expects the box to be gone, the others expect it to be there still.
      EXPECT_EQ(!Driver::IsShown("UIMsgBox"), test.closes);
      // Some rows leave their box open. It is cleared away so that the next row meets its own box
      // and not this one.
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(0.1);
    }
  });
}

TEST(Popup, AMereNoteLeavesTheMapToThePlayer) {
  OnMap([] {
    MapController& map = *MapController::Instance();
    // The queued note comes once the reward popup is closed, and it is a popup that must not block
    // the map: the play button below is tapped while it is up.
    map.AddAutoPopup([] { Open(UIConstants::UIAchievementUnlock); }, AutoPopup::AchievementUnlock);
    Open(UIConstants::UIReward);
    Driver::Wait(0.5);
    Driver::Tap("UIReward/btnClose");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UIAchievementUnlock"));
    // What the player opens need not come by itself afterwards.
    map.AddAutoPopup([] { ADD_FAILURE() << "the goal comes again"; }, AutoPopup::LevelGoal);
    Driver::Tap("UIMap/btnPlay2");
    Driver::Wait(5);
    App::onBackButton();
    Driver::Wait(1);
    // The player has opened the goal and left it, which uses up the queued one. If it were still
    // waiting, it would come now that the map is free.
    EXPECT_FALSE(Driver::IsShown("UILevelGoal"));
  });
}
