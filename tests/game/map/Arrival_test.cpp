/*
 * Counts what opens by itself when a player whose save has come far lands on the map. The save is
 * written first, then a robot reaches the map, skips the lessons, pretends the last level was won
 * and closes popup after popup, noting each name. The round ends when the goal of the next level
 * shows up, or after fifteen seconds.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/data/DataCurrency.h"
#include "game/data/DataMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/social/quest/MyTeamLeaderboard.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "tests/game/server/Account.h"
#include "tools/robot/hands/Lessons.h"

using GamePlay::GamePlayManager;

// A player who comes back while everything is on is not kept from playing.
TEST(Arrival, WithEveryEventOnNoMoreThanThreeThingsOpenByThemselves) {
  GameServer server;
  server.Steer(R"({"events": {}})");
  Phone phone(server, 40);
  phone.RunEngine([] {
    DataManager::Get().GetDataMap(2).SetUnLock(1);
    DataManager::Get().GetDataMap(2).SetRewardUnlock(1);
    DataManager::Get().SetLevel(2, 24);
    DataManager::Get().currency.SetInt("quest_rank", 1);  // a league has ended
  });
  phone.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    Lessons::Skip();
    GamePlayManager::previousState = GamePlay::GamePreviousState::Win;
    std::set<std::string> opened;
    for (int seconds = 0; seconds < 15 && !Driver::IsShown("UILevelGoal"); ++seconds) {
      Driver::Wait(1);
      // Closed at once: what an introduction leads to is not opened by itself.
      for (const auto& [name, popup] : PopupManager::Instance().uiPool)
        if (name != UIConstants::UIAchievementUnlock) opened.insert(name);
      // Left before anything is closed: the goal has already been noted above and is the end of
      // the line.
      if (Driver::IsShown("UILevelGoal")) break;
      if (Driver::IsShown("UIGiftBox/txtTap")) {
        opened.insert("gift of the league");
        Driver::Tap("UIGiftBox/btnClaim");
      }
      // Closing comes first, so that the next thing in line finds the map free when it is asked
      // for.
      PopupManager::Instance().CloseAllPopups();
      PopupManager::Instance().CheckShowMapAutoPopup();
    }
    // Exactly three, the goal included: one popup too many fails here just as one that no longer
    // comes.
    EXPECT_EQ(opened.size(), 3u) << testing::PrintToString(opened);
    EXPECT_TRUE(opened.contains(UIConstants::UILevelGoal)) << "the next level waits behind them";
    EXPECT_FALSE(Social::MyTeamLeaderboard::HasRewardMe()) << "what was won comes before what is new";
  });
}
