/*
 * Plays runs of the endless event against a test server and checks what is sent, counted and paid.
 * Most tests start the event through Steer, wait for the player's record with WaitForChallenge,
 * and then either play through the screens or call the event's manager directly. Score and Earn
 * stand in for real play by setting the counts that a run is judged by. Several tests kill the
 * game or let a request fail halfway, then check that a score or gift still counts exactly once.
 */
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/data/tables/TableManager.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/leaderboard/endless/UILeaderEndless.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

using Endless = EventEndless::APIManager;
using GamePlay::GamePlayManager;

static void WaitForChallenge() {
  ASSERT_TRUE(WaitFor([] { return Endless::GetCurrentMeData() != nullptr; }));
  WaitForQuietMap();
}

// Of what the event counts.
static void Score(int points) {
  // All three counts get the same number, so the score comes out as that number whichever of them
  // the running event goes by.
  auto& count = GamePlayManager::dataCount;
  count.gold = count.dish = count.smile = points;
}

static void Earn(int points) {
  // Stops one short and lets the manager add the last point, so its own counting sees the change:
  // Earn(250) sets 249 and then adds 1 to each count.
  Score(points - 1);
  GamePlayManager::Instance()->AddCoin(1);
  GamePlayManager::Instance()->AddSmile(1);
  GamePlayManager::Instance()->AddDish();
}

static void StartRun() {
  Driver::Until("UILeaderEndless/btnPlay", 20);
  Driver::Wait(1);
  Driver::Tap("UILeaderEndless/btnPlay");
  Driver::Wait(1);
  Driver::Tap("UILevelGoalEndless/btnPlay");
  // There is no manager until the level's scene has loaded, so Instance() is tested before inGame.
  // A popup that is still open would also be in the way of the run.
  ASSERT_TRUE(WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }));
  ASSERT_TRUE(WaitFor([] { return PopupManager::Instance().IsNoActivePopup(); }));
}

TEST(Endless, ARunIsPlayedLostAndShownOnTheBoards) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {}}})");
  Phone phone(server, 30);
  phone.Run([&] {
    WaitForChallenge();
    GamePlay::TutorialController::isOff = true;
    // The first run sets the record, the second stays below it and the third scores nothing, so
    // only 300 may show the high score panel. Only the first pass opens the board itself;
    // afterwards the game must bring the player back to it, or StartRun finds no play button.
    for (int best : {300, 200, 0}) {
      if (best == 300) EventEndless::EventController::Instance()->Open();
      StartRun();
      EXPECT_TRUE(GamePlayManager::IsEndless());
      // Drops what was sent before, so that the bodies taken below belong to this run.
      server.TakeBodies("");
      Score(best);
      GamePlayManager::Instance()->HandleBurnItem();
      Driver::Until("UISecondChance/btnClose", 5);
      Driver::Wait(1);
      Driver::Tap("UISecondChance/btnClose");
      Driver::Until("UIFinishEndless/btnContinue", 10);
      Driver::Wait(2);
      EXPECT_EQ(Driver::IsShown("panelHighScore"), best == 300);
      EXPECT_EQ(Driver::TextOf(best == 300 ? "txtHighScore" : "UIFinishEndless/txtScore"),
                std::to_string(best));
      EXPECT_EQ(Driver::TextOf("UIFinishEndless/txtTitle"), best > 0 ? "What a run!" : "Next time!");
      auto sent = server.TakeBodies("/event-endless/add_score");
      ASSERT_EQ(sent.size(), 1u);
      EXPECT_EQ(sent[0].Find("score")->AsInt(), best);
      // The map shows where it has led.
      best == 300 ? Driver::Tap("UIFinishEndless/btnContinue") : App::onBackButton();
      Driver::Until("UIDailyBonus/btnClose", 30);
      Driver::Wait(1);
      Driver::Tap("UIDailyBonus/btnClose");
      EXPECT_FALSE(GamePlayManager::IsEndless()) << "the next level would be a run too";
    }
    Driver::Until("UILeaderEndless/btnPlay", 30);
    ASSERT_TRUE(Endless::GetCurrentMeData());
    EXPECT_EQ(Endless::GetCurrentMeData()->best_score, 300);
    // 300 + 200 + 0: the total grows with each run, while the best score stays at the first.
    EXPECT_EQ(Endless::GetCurrentMeData()->total_score, 500);
  });
}

// Also when the event has ended before the player is back. A new login on the way ends no run.
TEST(Endless, ARunThatThePhoneEndsCountsOnceWithWhatItHadReached) {
  for (bool isOver : {false, true}) {
    GameServer server;
    server.Steer(R"({"events": {"endless": {"hours": 24, "shown": 48}}})");
    Phone phone(server, 30);
    phone.Run([&] {
      WaitForChallenge();
      GamePlay::TutorialController::isOff = true;
      EventEndless::EventController::Instance()->Open();
      StartRun();
      Earn(250);
      Endless::RefreshUserData();
      Driver::Wait(2);
      ASSERT_TRUE(Endless::GetCurrentMeData());
      // Still 0: the refresh must not hand in the 250 of a run that is still going on, or the
      // total would end at 550.
      EXPECT_EQ(Endless::GetCurrentMeData()->total_score, 0);
      Earn(300);
      // One frame is all the game gets between the last point and its end, so the 300 must be kept
      // by then.
      App::Step(Driver::kFrame);
      Play::Kill();
    });
    if (isOver) server.Steer(R"({"events": {"endless": "end"}})");
    // The first start hands in the run that was cut off. The second must not do so again, which
    // would make the total 600 while the best score stayed at 300.
    for (int start = 0; start < 2; ++start)
      phone.Run([&] {
        ASSERT_TRUE(WaitFor([] { return Endless::GetCurrentMeData() != nullptr; }));
        EXPECT_TRUE(WaitFor([] { return Endless::GetCurrentMeData()->best_score == 300; }));
        Driver::Wait(2);
        EXPECT_EQ(Endless::GetCurrentMeData()->total_score, 300);
      });
  }
}

TEST(Endless, ARunBelongsToTheEventInWhichItBegan) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {}}})");
  Phone phone(server, 30);
  phone.Run([&] {
    WaitForChallenge();
    int began = Endless::eventData->id;
    Endless::BeginRun();
    // With the event data gone, the score can only carry the right event_id if BeginRun has kept
    // it.
    Endless::eventData = nullptr;  // asked for again
    server.TakeBodies("");
    Endless::OnGameWin(120);
    Driver::Wait(1);
    auto sent = server.TakeBodies("/event-endless/add_score");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].Find("event_id")->AsInt(), began);
    EXPECT_EQ(sent[0].Find("score")->AsInt(), 120);
  });
}

TEST(Endless, PlayWaitsForThePlayersRecord) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {}}})");
  Phone phone(server, 30);
  phone.Run([&] {
    WaitForChallenge();
    EventEndless::EventController::Instance()->Open();
    Driver::Wait(1);
    // Without a stored record the play button has to ask the server. The fault is spent on that
    // first request, so the second tap gets an answer and the goal screen opens.
    Endless::dicMeData.clear();
    server.Steer(R"({"faults": [{"path": "/event-endless/get_me", "status": 500}]})");
    Driver::Tap("UILeaderEndless/btnPlay");
    Driver::Wait(2);
    EXPECT_EQ(Driver::TextOf("UIMsgBox/txtMessage"), "That didn't work. Try again!");
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(1);
    Driver::Tap("UILeaderEndless/btnPlay");
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("UILevelGoalEndless"));
  });
}

TEST(Endless, GoalsThatAreReachedTogetherAndTheEndArePaidOnce) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {"hours": 24, "shown": 48}}})");
  Phone phone(server, 30);
  auto useTable = [] {
    auto& table = *TableManager::Instance().tableEndless;
    auto gems = [](int number) { return std::vector<GameRewardItem>{{RewardType::Gem, number}}; };
    table.reward_best = {{1, 2, gems(100)}};
    table.reward_total = {{1, 2, gems(1000)}};
    // A score of 30 passes the goals at 10 and 20 but not 500, so 1 + 10 gems are due. Every type
    // gets the same goals, so it does not matter which one the event uses.
    for (auto& [type, goals] : table.reward_me) goals = {{10, gems(1)}, {20, gems(10)}, {500, gems(50)}};
  };
  phone.Run([&] {
    WaitForChallenge();
    useTable();
    Endless::OnGameWin(30);
    ASSERT_TRUE(WaitFor([] { return Endless::GetCurrentMeData()->total_score == 30; }));
    Popups::Open<EventEndless::UILeader>([](auto& popup) { popup.InitUI(); });
    ASSERT_TRUE(WaitFor([] { return CurrencyManager::GetGem() == 1; }));
    Play::Kill();  // while the first gift flies
  });
  phone.Run([&] {
    WaitForChallenge();
    // The table was changed in memory only, so each start has to change it again.
    useTable();
    Popups::Open<EventEndless::UILeader>([](auto& popup) { popup.InitUI(); });
    ASSERT_TRUE(WaitFor([] { return CurrencyManager::GetGem() == 11; }));
    Driver::Wait(1);
    PopupManager::Instance().CloseAllPopups();
    // 90000 seconds are 25 hours: past the 24 in which the event runs, but within the 48 in which
    // it is shown.
    server.Steer(R"({"clock": 90000, "faults": [{"path": "/event-endless/claim_reward_event", "cut": 0}]})");
    // The first answer is lost; the second counts; then there is nothing left.
    for (int gems : {11, 1111, 1111}) {
      // While the answer is lost the balance stays at 11. The next try adds 100 for the best score
      // and 1000 for the total, which makes 1111, and the third finds nothing more to pay.
      Endless::GetEventRewardEnd();
      Driver::Wait(2);
      Endless::CanAutoPopupReward()();
      Driver::Wait(3);
      EXPECT_EQ(CurrencyManager::GetGem(), gems);
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(1);
    }
  });
}
