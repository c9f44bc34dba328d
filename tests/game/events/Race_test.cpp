/*
 * Runs the chef race, in which the player and four rivals hurry to win ten levels. The player's
 * score grows by Win, the rivals' scores follow from the time since the round began, so the tests
 * set the clocks with Pass and then make the game reckon anew. The fixture's tests start a round
 * by hand and look at places, time zones and merged saves. Those after them let a phone talk to a
 * GameServer, and kill the game, change the event or switch accounts between a win and its reward.
 */
#include <algorithm>

#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataChefRace.h"
#include "game/data/DataCommon.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableChefRace.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/PlayerInfo.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/social/MemberData.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/monetisation/InGame.h"
#include "tests/game/server/Account.h"

using EventChefRace::ChefRaceManager;
using EventChefRace::PlayerModel;
using Race = EventChefRace::APIManager;

// The player's own id among the racers, used wherever a score is set for the player and not for a
// rival.
static constexpr int kMe = ChefRaceManager::myId;

// Ten levels to win, and four who win one every 72 minutes.
static void UsePlainTable() {
  auto table = std::make_shared<TableChefRace>();
  table->goalConfig = {{10, EventChefRace::GoalMode::WIN_LEVEL}};
  EventChefRace::BotConfig bot{.bot_id = 1, .time_max = 1440};
  // Scores 0 to 20 are 20 steps over the 1440 minutes of time_max, hence 72 minutes for each. A
  // rival reaches the goal of 10 after 720 minutes.
  for (int point = 0; point <= 20; ++point) bot.score.push_back(point);
  table->botConfig = {bot};
  // Gems for the first, second and third place; the fourth and fifth get nothing.
  table->rewards = {{{RewardType::Gem, 12}}, {{RewardType::Gem, 6}}, {{RewardType::Gem, 3}}};
  ChefRaceManager::TableConfigs = table;
  TableManager::Instance().tableGlobal->unlockChefRace = {1, 1, 1};
}

// An empty level count will do, since the goal counts won levels and not what was done in them.
static void Win() { ChefRaceManager::AddMyScoreOnWin(GamePlay::LevelDataCount(), 500); }
// Counts in minutes. A negative number turns both clocks back.
static void Pass(int minutes) {
  int64_t millis = int64_t{minutes} * 60'000;
  Time::SetWallClocks(Time::TrustedMillis() + millis, Time::DeviceMillis() + millis);
}
// Lanes count from 1, and lane 1 is the player. It returns a copy, so ask again after each change;
// without a round at() throws.
static PlayerModel Racer(int lane) { return ChefRaceManager::GetRacers().at(static_cast<size_t>(lane) - 1); }

class ChefRace : public InGame {
 protected:
  void SetUp() override {
    InGame::SetUp();
    UsePlainTable();
    // With the player these make five racers, in lanes 2 to 5 in this order.
    ChefRaceManager::StartRound({{.id = 11}, {.id = 12}, {.id = 13}, {.id = 14}});
  }
  // Sets the given scores, in the order given, and returns the places by lane, not by rank. Scores
  // of earlier calls stay, so a test passes just what changes.
  static std::vector<int> Ranks(const std::vector<std::pair<int, int>>& scores) {
    for (auto [id, score] : scores) DataManager::Get().chefRace.SetScore(id, score);
    ChefRaceManager::RefreshRankings();
    std::vector<int> ranks;
    for (const PlayerModel& racer : ChefRaceManager::GetRacers()) ranks.push_back(racer.rank);
    return ranks;
  }
  using Places = std::vector<int>;
};

TEST_F(ChefRace, GivesPlacesByScoreThenByWhoWasFirst) {
  EXPECT_EQ(Ranks({}), Places({1, 2, 3, 4, 5}));
  // Equal scores: 13 got there first and leads, the player is second, and the three without points
  // follow in the order of their lanes.
  EXPECT_EQ(Ranks({{13, 2}, {kMe, 2}}), Places({2, 3, 4, 1, 5}));
  EXPECT_EQ(Ranks({{11, 10}, {14, 12}}), Places({4, 2, 5, 3, 1})) << "both arrive: the higher score first";
  // 11 now has more than 14 but stays second, while 13 arrives and takes the third place, the last
  // one that pays.
  EXPECT_EQ(Ranks({{11, 20}, {13, 10}}), Places({4, 2, 5, 3, 1})) << "who has arrived keeps the place";
  EXPECT_TRUE(ChefRaceManager::OutOfReward());
  // The player reaches the goal as the fourth, which changes no place and brings no reward.
  EXPECT_EQ(Ranks({{kMe, 10}}), Places({4, 2, 5, 3, 1}));
  EXPECT_FALSE(ChefRaceManager::IsRewardDue());
}

TEST_F(ChefRace, PaysTheThirdPlaceToo) {
  Ranks({{11, 10}, {14, 12}});
  EXPECT_FALSE(ChefRaceManager::OutOfReward());
  // front() is the player's lane. Two rivals are in, so the third place was still open.
  EXPECT_EQ(Ranks({{kMe, 10}}).front(), 3);
  EXPECT_TRUE(ChefRaceManager::IsRewardDue());
}

TEST_F(ChefRace, GoesOnInAnotherTimeZoneAsItBegan) {
  DataChefRace& saved = DataManager::Get().chefRace;
  // The same moment in two notations: as StartRound saved it, and as plain local time.
  std::string begun = saved.RoundStartTime(), local = DateTime::TrustedNow().ToString();
  Pass(150);
  // Puts back the given start, has the rivals' scores reckoned from it and reads the first rival.
  // After 150 minutes that is 2, as 150 / 72 is a little over 2.
  auto rivalAfter = [&](const std::string& start) {
    saved.SetRoundStartTime(start);
    ChefRaceManager::CheckAddScoreBot();
    return Racer(2).sc;
  };
  EXPECT_EQ(rivalAfter(local), 2) << "as rounds were noted before";
  // Seven hours are 420 minutes. If the zone leaked into the sum, 570 or -270 minutes would have
  // passed, and the rival would not stand at 2.
  for (int hoursEast : {-7, 7}) {
    Time::SetHomeOffset(hoursEast * 60);
    EXPECT_EQ(rivalAfter(begun), 2) << hoursEast;
  }
  // Now the start lies 5 minutes ahead. The score has to be 0, not negative and not the 2 from
  // before.
  Pass(-155);
  EXPECT_EQ(rivalAfter(begun), 0) << "the other device's clock is a little ahead";
}

TEST_F(ChefRace, OfTwoDevicesRacersTheBestStay) {
  // Has the highest score of all, yet must not push out a rival who belongs to this race.
  PlayerModel stranger(15);
  stranger.sc = 9;
  stranger.gm = 3;  // won in another kind of race
  DataManager::Get().chefRace.SaveModel(stranger);
  DataManager::Get().chefRace.SetScore(11, 3);
  DataManager::Get().chefRace.SetScore(13, 5);
  std::vector<int> ids, scores;
  for (const PlayerModel& racer : ChefRaceManager::GetRacers()) {
    ids.push_back(racer.id);
    scores.push_back(racer.sc);
  }
  // The player comes first whatever the score, then the rivals from the best down; 12 and 14 are
  // level and keep their order.
  EXPECT_EQ(ids, std::vector<int>({kMe, 13, 11, 12, 14}));
  EXPECT_EQ(scores, std::vector<int>({0, 5, 3, 0, 0}));
}

TEST(ChefRaceTable, NamesWhatCannotBePlayed) {
  TableChefRace table;
  table.goalConfig = {{10, EventChefRace::GoalMode::WIN_LEVEL}, {0, EventChefRace::GoalMode::SERVE_DISH}};
  // The fall from 5 to 3 is the mistake that the first message names.
  table.botConfig = {{.bot_id = 1, .score = {0, 5, 3}, .time_max = 60}};
  auto mistakes = table.Mistakes();
  // An ASSERT, so that the places 0 and 5 are sure to exist below.
  ASSERT_EQ(mistakes.size(), 7u);
  EXPECT_EQ(mistakes[0], "bot 1 needs a time and scores that never fall");
  EXPECT_EQ(mistakes[5], "goal mode 5 has no goal above 0");
}

TEST_F(ChefRace, WhoeverIsDrawnSomebodyScoresInTheFirstQuarterOfAnHour) {
  // This is the table that comes with the game, not the plain one from above.
  auto table = TableChefRace::LoadLocalConfig();
  for (int mode = 0; mode < EventChefRace::kGoalModes; ++mode) {
    // Counts the bots of one mode that still have nothing after 15 minutes. If they are fewer than
    // are drawn for a round, no draw of different bots can consist of them alone: with four drawn,
    // three such bots are the limit.
    auto standing = std::ranges::count_if(table->botConfig, [=](const EventChefRace::BotConfig& bot) {
      return static_cast<int>(bot.goal_mode) == mode && bot.ScoreAfter(15) == 0;
    });
    EXPECT_LT(standing, table->DEFAULT_RANDOM_BOTS) << mode;
  }
}

// --- with a server

static void WaitForRace(const GameServer&) {
  // A failed ASSERT leaves this helper but not the test that called it, so later failures in the
  // same test may stem from here.
  ASSERT_TRUE(WaitFor(IsLoggedIn));
  UsePlainTable();
  ASSERT_TRUE(WaitFor([] { return Race::GetEventTimeLeft() > 0; }));
}

TEST(ChefRaceEvent, TheWinThatReachesTheGoalIsFirstAndIsPaidOnce) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {"hours": 100, "shown": 100}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    Driver::Tap("btnChefRace");
    Driver::Until("UIChefRaceIntro", 3);
    Driver::Wait(2);
    Driver::Tap("uiInfo/btnBlur");
    Driver::Wait(1);
    Driver::Tap("UIChefRaceIntro/btnStart");
    Driver::Until("UIChefRace/btnPlay", 5);
    struct {
      // Minutes add up to 71, 72 and 504: just before the first point, at it, and at 7 times 72.
      int minutes, score;
    } steps[] = {{71, 0}, {1, 1}, {432, 7}};
    for (auto [minutes, score] : steps) {
      Pass(minutes);
      Win();
      EXPECT_EQ(Racer(5).sc, score);
    }
    // Three wins came from the loop, so these make nine, one short of the goal.
    for (int level = 0; level < 6; ++level) Win();
    Pass(300);  // by now all others would be there, too
    Win();
    EXPECT_EQ(Racer(1).rank, 1);
    // After 804 minutes the rivals would have arrived at 720. They still stand at 7, so the
    // player's win was counted before their time was caught up.
    EXPECT_EQ(Racer(2).sc, 7);
    Driver::Wait(0.1);
    Play::Kill();
  });
  // Lives outside the runs, because the third one compares with the balance noted in the second.
  int gems = 0;
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    gems = CurrencyManager::GetGem();
    ChefRaceManager::CanAutoPopupRoundEnd()();
    ASSERT_TRUE(WaitFor([=] { return CurrencyManager::GetGem() == gems + 12; }));
    Play::Kill();  // the gift is still flying
  });
  phone.Run([&] {
    WaitForRace(server);
    EXPECT_FALSE(ChefRaceManager::IsRoundAvailable());
    EXPECT_FALSE(ChefRaceManager::CanAutoPopupRoundEnd());
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 12);
  });
}

TEST(ChefRaceEvent, AFinishedRoundIsPaidEvenIfTheNextEventHasBegun) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    ChefRaceManager::CheckGetPlayerData();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    for (int level = 0; level < 10; ++level) Win();
    int event = DataManager::Get().common.ChefRaceEventId(), gems = CurrencyManager::GetGem();
    server.Steer(R"({"clock": 604800})");
    server.Steer(R"({"events": {"chef_race": {"hours": 300}}})");
    // Asks for the event again, as the phone has to learn that another one has begun while the old
    // round is unpaid.
    Race::GetEventTimeData();
    Driver::Wait(2);
    EXPECT_TRUE(ChefRaceManager::IsRewardDue());
    ChefRaceManager::CanAutoPopupRoundEnd()();
    ASSERT_TRUE(WaitFor([=] { return CurrencyManager::GetGem() == gems + 12; }));
    // Shows that the event did change; without this the test could pass with the old one still
    // running.
    EXPECT_NE(DataManager::Get().common.ChefRaceEventId(), event);
  });
}

TEST(ChefRaceEvent, AWinnerInAHurryIsPaidByClosing) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    ChefRaceManager::CheckGetPlayerData();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    for (int level = 0; level < 10; ++level) Win();
    int gems = CurrencyManager::GetGem();
    ChefRaceManager::CanAutoPopupRoundEnd()();
    Driver::Wait(1);
    Driver::Tap("UIChefRace/btnClose");
    // Checked without a wait: the first tap pays at once and leaves the popup open, the second one
    // closes it.
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 12);
    Driver::Tap("UIChefRace/btnClose");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIChefRace"));
    EXPECT_FALSE(ChefRaceManager::CanAutoPopupRoundEnd());
  });
}

TEST(ChefRaceEvent, AfterALostRoundTheRunnerIsAtTheStartAndAfterTheEndTheRaceIsShut) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    ChefRaceManager::CheckGetPlayerData();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    for (int level = 0; level < 3; ++level) Win();
    Driver::Press({0, 0});  // whoever has touched nothing for long arrives anew
    // 800 minutes are more than the 720 a rival needs, so the round is lost with three wins.
    Pass(800);
    Popups::Open<EventChefRace::UIChefRace>();
    Driver::Wait(3);
    ASSERT_TRUE(Driver::IsShown("UIChefRace/btnStartNew"));
    // As the answer to that button does it, and before the next frame.
    ChefRaceManager::StartRound({{.id = 11}, {.id = 12}, {.id = 13}, {.id = 14}});
    ChefRaceManager::CheckGetPlayerData();
    // No wait before this loop: the runners have to stand at their start in the same frame, not
    // run back to it.
    for (auto* lane : Driver::Find("UIChefRace")->GetInChildren<EventChefRace::PlayerInfo>(false))
      EXPECT_EQ(lane->runnerRoot->LocalPosition().x, lane->startPos->LocalPosition().x);

    // Gives the Play button a second place that it could lead to, so the check of currentRes means
    // something.
    DataManager::Get().GetDataMap(3).SetUnLock(1);
    Driver::Tap("UIChefRace/btnPlay");
    Driver::Until("UILevelGoal/btnOpenRace", 5);
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 2) << "the restaurant in sight";
    Driver::Wait(2);
    // The time runs out while the level's popup is open. The button to the race has to go, and the
    // one in its place must open nothing.
    Pass(800);
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UILevelGoal/btnOpenRace"));
    Driver::Tap("UILevelGoal/btnOpenDis");
    Driver::Wait(0.5);
    EXPECT_FALSE(Driver::IsShown("UIChefRace"));
  });
}

TEST(ChefRaceEvent, ARoundNeedsFourOthersAndBeginsOnce) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    WaitForQuietMap();
    // An answer that succeeds but names three players, one too few for a round.
    server.Steer(R"({"faults": [{"path": "/player/get_random_user", "status": 200,
                    "body": "{\"success\":1,\"data\":[{\"id\":1},{\"id\":2},{\"id\":3}]}"}]})");
    Race::GetPlayersData();
    Driver::Wait(2);
    EXPECT_FALSE(ChefRaceManager::IsRoundAvailable());
    DataManager::Get().chefRace.SaveModel(PlayerModel(9));  // left over from a damaged save
    // Two requests at once can bring two answers. The first one begins the round, and the second
    // must not exchange its racers.
    ChefRaceManager::CheckGetPlayerData();
    ChefRaceManager::CheckGetPlayerData();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    // Noted as soon as the round exists, then compared after two seconds in which the other answer
    // can arrive.
    int first = Racer(2).id;
    Driver::Wait(2);
    // Five and not six: the leftover racer 9 has no place in the round.
    EXPECT_EQ(ChefRaceManager::GetRacers().size(), 5u);
    EXPECT_EQ(Racer(2).id, first);
  });
}

TEST(ChefRaceEvent, ARoundStaysWithItsAccount) {
  GameServer server;
  server.Steer(R"({"events": {"chef_race": {"hours": 100, "shown": 100}}})");
  Phone phone(server, 12);
  phone.Run([&] {
    WaitForRace(server);
    Arrive();
    SignIn();
    Driver::Wait(4);
    ChefRaceManager::CheckGetPlayerData();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    Win();
    Win();
    // Both are read before logging out, while the round and its account are still at hand.
    int rival = Racer(2).id, player = DataLoginUtils::SyncUserId();
    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([&] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != player; }));
    Arrive();
    // The new account must not inherit the round that was saved on this phone.
    EXPECT_FALSE(ChefRaceManager::IsRoundAvailable());
    SignIn();
    ASSERT_TRUE(WaitFor(&ChefRaceManager::IsRoundAvailable));
    Driver::Wait(4);
    // An ASSERT, since Racer would throw if lanes were missing.
    ASSERT_EQ(ChefRaceManager::GetRacers().size(), 5u);
    EXPECT_EQ(Racer(1).sc, 2);
    EXPECT_EQ(Racer(2).id, rival);
  });
}
