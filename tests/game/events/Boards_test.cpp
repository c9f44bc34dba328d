/*
 * Plays the replay race, the endless event and the tournament against a test server, and checks
 * that points, ranks and rewards come through failures, lost answers, restarts, long sleep and a
 * change of account. Steering the server sets its events and the faults it answers with; a Phone
 * then runs the game, and a second Run on the same phone is a restart that finds the saved data.
 * Points enter through OnGameWin, wait in the settings while they are unsent, and are compared
 * with what the server has counted. Rewards are measured as the difference in gems before and
 * after a visit to the map.
 */
#include <chrono>
#include <climits>

#include "engine/canvas/Input.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/data/SettingsStore.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/EncryptUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/Whereabouts.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/leaderboard/replay/UILeaderReplay.h"
#include "game/events/leaderboard/tournament/UILeaderHT.h"
#include "game/events/leaderboard/tournament/UIQuestHT.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"
#include "tests/game/social/Team.h"

using Replay = EventReplay::APIManager;
using Endless = EventEndless::APIManager;
using Tournament = EventHT::APIManager;

// Both events run for 24 hours and are shown for 48. After 25 hours they are over but still shown,
// after 49 they are not.
static const char* const kStart =
    R"({"events": {"replay": {"hours": 24, "shown": 48}, "tournament": {"hours": 24, "shown": 48}}})";

// The name of the setting is encrypted and ends with the event's id. The result is the stored text
// as it is, so callers compare it with an encrypted number, or with an empty text when nothing
// waits.
static std::string Waiting(const std::string& stem) {
  return SettingsStore::GetString(EncryptUtils::Encrypt(stem + std::to_string(Replay::eventData->id)));
}
// Asks the server anew and then reads the game's copy. An answer that takes longer than the second
// of waiting would leave the old total there.
static int PointsAtServer() {
  Replay::GetNewMeData(Replay::eventData->id);
  Driver::Wait(1);
  return Replay::GetCurrentMeData()->total_score;
}
// A failed ASSERT returns from this helper alone, and the calling test goes on.
static void ArriveAtReplay() {
  ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && Replay::GetCurrentMeData(); }));
  WaitForQuietMap();
}

// As another game would; `family` is "replay" or "endless".
static void SendScore(const OtherPlayer& who, const std::string& family, int event, int score,
                      const std::string& time = "1.5", int wins = 1) {
  // The hash is made from the same event, player, score, wins and time that are sent, so a change
  // to one has to be made in both places. Score and wins are running sums under one time: a later
  // call with the same time replaces the earlier sum instead of adding to it.
  Json body = Json::Map{{"event_id", event},
                        {"score", score},
                        {"score_win", wins},
                        {"t", time},
                        {"hash", BoardScores::MakeHash("Xw61mQze", event, who.id, score, wins, time)}};
  who.server.Post("/event-" + family + "/add_score", body.Write(), who.token);
}
// The next `times` requests to this path get status 500. Steering with an empty list of faults
// lifts what is left of them.
static void Fail(const GameServer& server, const std::string& path, int times = 1) {
  server.Steer(R"({"faults": [{"status": 500, "body": "no", "path": ")" + path + R"(", "times": )" +
               std::to_string(times) + "}]}");
}
// The phone sleeps; no frame is drawn meanwhile.
static void Sleep(const GameServer& server, int hours) {
  // The server counts in seconds and the phone in milliseconds. The server's clock moves first, so
  // that whatever the game asks on waking is answered for the later hour.
  server.Steer(R"({"clock": )" + std::to_string(hours * 3600) + "}");
  // Widened before multiplying, as from 597 hours on the milliseconds would not fit an int.
  int64_t later = Time::TrustedMillis() + int64_t{hours} * 3600 * 1000;
  Time::SetWallClocks(later, later);
  Driver::Wait(3);
}
// The gems that an arrival at the map pays for the replay event.
static int PaidOnArrival() {
  int before = CurrencyManager::GetGem();
  Replay::GetEventRewardEnd();
  Driver::Wait(2);
  // The action is empty when there is nothing to pay, and calling an empty one does nothing. The
  // request before it needs its two seconds, since the choice rests on the answer.
  Replay::CanAutoPopupReward()();
  Driver::Wait(3);
  PopupManager::Instance().CloseAllPopups();
  return CurrencyManager::GetGem() - before;
}

TEST(Boards, OneThatDidNotComeIsAskedForAgain) {
  DuringEvent event("replay");
  event.Run([&] {
    ASSERT_TRUE(WaitFor([] { return Replay::GetCurrentMeData() != nullptr; }));
    // Without kept pages, opening the board has to ask the server.
    Replay::dicLeaderBoard.clear();
    Fail(event.server, "/event-replay/get_leaderboard", 2);
    EventReplay::EventController::Instance()->Open();
    // Opening meets the first fault and the first tap the second, so the second tap is the one
    // that brings the board.
    for (int failed = 0; failed < 2; ++failed) {
      Driver::Wait(2);
      EXPECT_EQ(Driver::TextOf("fetchPanel/txtWhy"), "That didn't work");
      Driver::Tap("fetchPanel/btnAgain");
    }
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("fetchPanel"));
    EXPECT_EQ(Driver::TextOf("scrollLeaderTotal"), "Nobody has points yet");
  });
}

TEST(BoardScores, AProofHoldsWhatIsSent) {
  // A fixed example pins the format of the proof: a change in the order or the writing of its
  // parts would give another hash.
  EXPECT_EQ(BoardScores::MakeHash("ABCDEFGH", 12, 345, 3, 2, "1700000000.5"),
            "28a3a5e45e114ea656c84ee0db0c68d9");
  using enum SystemLanguage;
  // The decimal sign follows the language, and a whole number of seconds is written without one.
  EXPECT_EQ(BoardScores::WriteTime(1700000000.5, English), "1700000000.5");
  EXPECT_EQ(BoardScores::WriteTime(1700000000.125, German), "1700000000,125");
  EXPECT_EQ(BoardScores::WriteTime(1700000000, German), "1700000000");
}

TEST(BoardScores, WhatDidNotArriveGoesWithTheNextWin) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    server.Steer(
        R"({"faults": [{"path": "/event-replay/add_score", "status": 500, "body": "no", "times": 3}]})");
    // Three faults meet three wins, so none of them arrives.
    for (int win = 0; win < 3; ++win) {
      Replay::OnGameWin(false);
      Driver::Wait(1);
    }
    // What waits is the sum of all three, not the last win, and the number of wins is kept beside
    // it.
    EXPECT_EQ(Waiting("score_event_replay"), EncryptUtils::Encrypt("3"));
    EXPECT_EQ(Waiting("score_event_replay_win"), EncryptUtils::Encrypt("3"));
  });
  phone.Run([&] {
    ArriveAtReplay();
    // Indexing puts an empty page in the cache. It has to be gone once the points have arrived,
    // because ranks on kept pages may have changed.
    Replay::dicLeaderBoard["1_1"];  // a page of long ago
    // Throws away the requests so far, so that the next look finds just those of the following
    // win.
    server.TakeBodies("");
    Replay::OnGameWin(false);
    Driver::Wait(2);
    auto sent = server.TakeBodies("/event-replay/add_score");
    ASSERT_EQ(sent.size(), 1u);
    std::string fields;
    for (const auto& [name, value] : sent[0].Members()) fields += name + " ";
    EXPECT_EQ(fields, "event_id score score_win t hash ");
    // The three that waited and the one just won go in a single request: 3 + 1 = 4.
    EXPECT_EQ(sent[0].Find("score")->AsInt(), 4);
    EXPECT_EQ(sent[0].Find("score_win")->AsInt(), 4);
    EXPECT_EQ(Waiting("score_event_replay") + Waiting("score_event_replay_win"), "");
    EXPECT_FALSE(Replay::dicLeaderBoard.contains("1_1"));
    EXPECT_EQ(Replay::GetCurrentMeData()->total_score, 4);

    // Nor does it go with the points of whoever plays here next.
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "status": 500, "body": "no"}]})");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    // The point that failed belongs to the former id. If it were carried over to the new one, the
    // next request would say 2 instead of 1.
    DataLoginUtils::SetSyncUserId(DataLoginUtils::SyncUserId() + 1);
    server.TakeBodies("");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    EXPECT_EQ(server.TakeBodies("/event-replay/add_score").at(0).Find("score")->AsInt(), 1);
  });
}

// The win, and the advert that doubles it while the first is still on its way; the game ends before any
// answer.
TEST(BoardScores, NothingIsLostOrCountedTwice) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    // The first win reaches the server but its answer is held back, so the advert's point has to
    // wait behind it when the game is killed.
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "late": 5}]})");
    Replay::OnGameWin(false);
    Replay::OnGameWin(true);
    Driver::Wait(1);
    Play::Kill();
  });
  phone.Run([&] {
    ArriveAtReplay();
    // The first win is counted although the game never heard of it. The advert's point is still on
    // the phone, so it is 1 and not 2.
    EXPECT_EQ(PointsAtServer(), 1);
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "cut": 0}]})");
    Replay::OnGameWin(false);  // counted, but the game does not hear of it
    Driver::Wait(2);
    // One from before, the advert's point that waited and this win make 3.
    EXPECT_EQ(PointsAtServer(), 3);
    Replay::RefreshUserData();  // the connection is back, and brings another login
    Replay::OnGameWin(false);
    Replay::OnGameWin(true);
    Driver::Wait(2);
    // The request without an answer may be repeated after the new login, but it must not count
    // again: 3 + 2 = 5.
    EXPECT_EQ(PointsAtServer(), 5);
    // The account was used elsewhere, so that the login has expired.
    server.Steer(
        R"({"faults": [{"path": "/event-replay/add_score", "body": "{\"success\":0,\"error_code\":4}"}]})");
    Replay::OnGameWin(false);
    Driver::Wait(4);
    Replay::OnGameWin(false);
    Driver::Wait(2);
    // The win that met the expired login is not lost. It arrives with or before the next one,
    // which gives 5 + 2 = 7.
    EXPECT_EQ(PointsAtServer(), 7);
    // Those of an event that has ended meanwhile arrive too.
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "status": 500, "body": "no"}]})");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    server.Steer(R"({"events": {"replay": "end"}})");
    // This time no further win sends the waiting point along; the refresh alone has to bring it to
    // the server, after the end.
    Replay::RefreshUserData();
    Driver::Wait(2);
    EXPECT_LT(Replay::GetTimeRemainEvent(), 1);
    EXPECT_EQ(PointsAtServer(), 8);
    Replay::OnGameWin(true);  // for an advert that began in time
    Driver::Wait(2);
    EXPECT_EQ(PointsAtServer(), 9);
  });
}

TEST(BoardScores, WhatWaitsAtTheEndGoesOutBeforeTheRewardIsChosen) {
  struct Case {
    const char* name;
    int online, hours, failuresAfterEnd;
  };
  // `online` is the number of wins that arrive before the connection fails, `hours` the length of
  // the sleep, and `failuresAfterEnd` the number of faults left over for the first tries after it.
  for (Case each : {Case{"the game stays open", 1, 25, 0}, Case{"the first tries fail", 1, 25, 2},
                    Case{"no longer shown, and the server has no point", 0, 49, 0}}) {
    SCOPED_TRACE(each.name);
    GameServer server;
    server.Steer(kStart);
    Phone phone(server, 41);
    phone.Run([&] {
      ArriveAtReplay();
      // Two points for the rival make the waiting ones decide: with all three the player is first,
      // with the single one that arrived he would be second.
      SendScore(OtherPlayer(server), "replay", Replay::eventData->id, 2);
      for (int win = 0; win < 3; ++win) {
        // Set once, at the first win that is to fail. In the second case that is win 1, with 3 - 1
        // + 2 = 4 faults: two for the remaining wins and two for after the end.
        if (win == each.online) Fail(server, "/event-replay/add_score", 3 - win + each.failuresAfterEnd);
        Replay::OnGameWin(false);
        Driver::Wait(1);
      }
      Sleep(server, each.hours);
      int paid = 0;
      // Three visits leave room for another try, and their sum shows a reward that is paid twice:
      // it would be 80.
      for (int visit = 0; visit < 3; ++visit) paid += PaidOnArrival();
      EXPECT_EQ(paid, 40) << "for the first place";
    });
  }
}

TEST(BoardScores, PointsThatAreRefusedForGoodDoNotHoldTheRewardBack) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    Replay::OnGameWin(false);
    Driver::Wait(1);
    Fail(server, "/event-replay/add_score");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    // Here the server does answer, with a plain refusal and no error code, unlike the status 500
    // before. Waiting for such points to arrive would put the reward off for good, so the one
    // point that was counted has to be enough for it.
    server.Steer(
        R"({"faults": [{"path": "/event-replay/add_score", "body": "{\"success\":0}", "times": 9}]})");
    Sleep(server, 25);
    EXPECT_EQ(PaidOnArrival(), 40);
  });
}

TEST(BoardScores, WhatWaitsGoesOutBeforeThePlayerSignsOut) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    SignIn();
    Driver::Wait(4);
    Fail(server, "/event-replay/add_score");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    // The slow answer keeps the second win, which takes the failed one along, under way while the
    // third is won and the player signs out.
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "delay": 2}]})");
    Replay::OnGameWin(false);
    Replay::OnGameWin(false);  // waits behind the one that is under way
    SignOut();
    SignIn();
    ASSERT_TRUE(WaitFor([] { return Replay::GetCurrentMeData(); }));
    // All three were sent before the account was left, and the same account shows them after
    // signing in again.
    EXPECT_EQ(PointsAtServer(), 3);
    // Without an answer he stays.
    Fail(server, "/event-replay/add_score", 2);
    // The win uses up the first fault and the attempt made on signing out the second, so the point
    // is still unsent when the game has to decide.
    Replay::OnGameWin(false);
    Driver::Wait(1);
    APIServerManager::Instance().DoLogOut();
    Driver::Wait(5);
    EXPECT_TRUE(IsSocial());
  });
}

// Or he would be signed out by points that he wins later.
TEST(BoardScores, WhoWaitsForThemHearsWhenAnotherGameComes) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveSignedIn();
    ArriveAtReplay();
    server.Steer(R"({"faults": [{"path": "/event-replay/add_score", "late": 5}]})");
    Replay::OnGameWin(false);
    std::string heard;
    // Each call adds to the text, so a callback that came twice would show in it.
    BoardScores::SendAll([&](bool isSent) { heard += isSent ? "sent" : "not sent"; });
    EXPECT_EQ(heard, "");
    // Loading another game ends the wait at once with false, without the answer that is still to
    // come.
    DataSyncUtils::ReloadGameData();
    EXPECT_EQ(heard, "not sent");
    // Long enough for the late answer to arrive. It must not call the listener a second time.
    Driver::Wait(8);
    EXPECT_EQ(heard, "not sent");
  });
}

TEST(BoardScores, WhatAGuestWonGoesAlongToHisAccount) {
  GameServer server;
  server.Steer(kStart);
  Phone first(server, 45), phone(server, 41);
  // The account gets a saved game at level 45 from the first phone. The second, at 41, later signs
  // in to it, and level 45 there shows that the account's game has replaced the guest's.
  first.Run(ArriveSignedIn);
  phone.Run([&] {
    ArriveAtReplay();
    Fail(server, "/event-replay/add_score");
    Replay::OnGameWin(false);
    Driver::Wait(1);
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 45; }));
    ArriveAtReplay();
    Replay::OnGameWin(false);
    Driver::Wait(1);
    // One point won as a guest and one won after signing in.
    EXPECT_EQ(PointsAtServer(), 2);
  });
}

TEST(BoardScores, RunsThatAreSentTogetherStayApart) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {}}})");
  Phone phone(server, 30);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return Endless::GetCurrentMeData() != nullptr; }));
    // The run of 300 fails and waits, and then goes out together with the run of 100.
    Fail(server, "/event-endless/add_score");
    for (int score : {300, 100}) {
      Endless::OnGameWin(score);
      Driver::Wait(1);
    }
    EXPECT_EQ(Endless::GetCurrentMeData()->total_score, 400);
    // The best score is that of a single run. Taking the sent sum for one run would give 400.
    EXPECT_EQ(Endless::GetCurrentMeData()->best_score, 300);
  });
}

TEST(BoardScores, TheServerCountsEachRunOnceWhoeverSendsInBetween) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {}}})");
  OtherPlayer ann(server);
  int event =
      static_cast<int>(server.Post("/event-endless/get_current", "{}", ann.token).Find("id")->AsInt());
  auto mine = [&](const char* field) {
    Json asked = Json::Map{{"event_id", event}};
    return server.Post("/event-endless/get_me", asked.Write(), ann.token).Find(field)->AsInt();
  };
  SendScore(ann, "endless", event, 100, "1.5");
  SendScore(ann, "endless", event, 50, "2.5");      // from her other device
  SendScore(ann, "endless", event, 220, "1.5", 2);  // the first again, with a run of 120
  // The second request under time 1.5 raises its sum from 100 to 220, so it adds 120 and not 220.
  // With the 50 sent under time 2.5 that makes 270, and the 120 is the best run.
  EXPECT_EQ(mine("total_score"), 270);
  EXPECT_EQ(mine("best_score"), 120);
  SendScore(ann, "endless", event, 300, "3.5", 2);  // without a word on which was better
  // Two wins with 300 points between them, and no best among the fields: the server takes the
  // average, 300 / 2 = 150, which beats 120.
  EXPECT_EQ(mine("best_score"), 150);

  // A saved game full of notes of gifts does not hold the server up.
  Json marks = Json::MakeMap();
  for (int level = 1; level <= 8000; ++level)
    marks["board" + std::to_string(event) + "_" + std::to_string(level)] = Json(1);
  server.Post("/player/set_client_data", Json(Json::Map{{"cr_i", marks}}).Write(), ann.token);
  auto start = std::chrono::steady_clock::now();
  // There is a mark for every level from 1 to 8000, so the answer is the last of them. The time
  // limit catches a search whose cost grows out of hand with the number of marks.
  EXPECT_EQ(mine("level_me"), 8000);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST(Boards, TheOwnRankIsAsNewAsTheBoardAndNoOlderOneIsPaid) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    Replay::OnGameWin(false);
    Driver::Wait(1);
    int event = Replay::eventData->id, others = 0;
    // Each rival is a new player, as the number in the name runs on across calls, and has two
    // points against the player's one.
    auto overtake = [&](int count) {
      while (count--) SendScore(OtherPlayer(server, "other" + std::to_string(++others)), "replay", event, 2);
    };
    overtake(1);
    // The test does not ask for the rank here. The game has to fetch it by itself within this
    // time.
    Driver::Wait(32);
    EXPECT_EQ(Replay::GetCurrentMeData()->total_rank, 2);

    overtake(11);
    // With every request for the own rank failing, the game is left with rank 2, though twelve
    // rivals are ahead by now.
    Fail(server, "/event-replay/get_me", 1000);
    Sleep(server, 25);
    EXPECT_EQ(PaidOnArrival(), 0);
    // Nothing was paid on the old rank, and the event stays noted so that a later visit can pay
    // it.
    EXPECT_EQ(Replay::HasRewardEventId(), event);
    server.Steer(R"({"faults": []})");
    PaidOnArrival();
    // Twelve rivals with more points put the player in place 13, and now the reward can be
    // settled.
    EXPECT_EQ(Replay::GetCurrentMeData()->total_rank, 13);
    EXPECT_EQ(Replay::HasRewardEventId(), -1);
  });
}

// Where replays are; his own levels are elsewhere.
TEST(Boards, WhoPlaysForTheReplayRaceComesBack) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 40);
  phone.Run([&] {
    ArriveAtReplay();
    DataManager::Get().currency.SetInt("change_name", 1);
    ASSERT_EQ(GamePlay::Whereabouts::currentRes, 2);
    Driver::Tap("UIMap/btnReplay");
    Driver::Wait(1);
    // The same height at 4:3 and then at 16:9, so that the two frames can be compared.
    Screen::SetSize(960, 720);
    Driver::Wait(0.1);
    const Node& frame = Present(Driver::Find("UILeaderReplay/root"));
    float tall = frame.Size().y;
    Screen::SetSize(1280, 720);
    Driver::Wait(0.1);
    EXPECT_GT(tall, frame.Size().y) << "more rows where there is room";
    Driver::Tap("UILeaderReplay/btnPlay");
    Driver::Until("UILevelGoal/btnClose", 5);
    // Playing moves the player to restaurant 1, and closing the goal without playing has to bring
    // him back to 2.
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 1);
    Driver::Wait(1);
    Driver::Tap("UILevelGoal/btnClose");
    Driver::Wait(3);
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 2);
  });
}

TEST(Boards, AWonRaceLevelLeadsBackToTheRace) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 40);
  phone.Run([&] {
    ArriveAtReplay();
    DataManager::Get().currency.SetInt("change_name", 1);
    Replay::SetKeyShowFirstTime();
    // Gems for a new life, since the loop below uses up all hearts and the first tap on play is to
    // end at the shop for them.
    DataManager::Get().SetGem(30);
    while (HeartManager::GetHeart() > 0) HeartManager::Minus();
    Driver::Tap("UIMap/btnReplay");
    Driver::Wait(1);
    Driver::Tap("UILeaderReplay/btnPlay");
    Driver::Wait(1);
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 2) << "nobody travels without a life";
    Driver::Tap("UIBuyHeart/btnBuy");
    Driver::Wait(1);
    Driver::Tap("UILeaderReplay/btnPlay");
    Driver::Until("UILevelGoal/btnPlay", 5);
    Driver::Wait(1);
    GamePlay::TutorialController::isOff = true;
    Driver::Tap("UILevelGoal/btnPlay");
    // A pointer to the function and not to the manager, so that every use asks for the current
    // instance. There may be none until the level has loaded.
    auto* level = &GamePlay::GamePlayManager::Instance;
    ASSERT_TRUE(WaitFor([=] { return level() && level()->IsInGame() && level()->countCusCreat > 0; }));
    // Wins the level directly; what matters here is the way back.
    level()->HandleGameWin();
    Driver::Until("UIGameWinReplay/btnGreat", 5);
    Driver::Wait(2);
    Driver::Tap("UIGameWinReplay/btnGreat");
    ASSERT_TRUE(WaitFor([] { return MapController::Instance() && GamePlay::Whereabouts::currentRes == 2; }));
    // The daily bonus may come up in front of the board, so it is closed on each look.
    EXPECT_TRUE(WaitFor([] {
      PopupManager::Instance().ClosePopups(UIConstants::UIDailyBonus);
      return Driver::IsShown("UILeaderReplay");
    }));
  });
}

TEST(Boards, AfterASleepOverTheEndTheLastBoardIsShown) {
  GameServer server;
  server.Steer(R"({"events": {"endless": {"hours": 18, "shown": 48}}})");
  Phone phone(server, 30);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return Endless::GetCurrentMeData() != nullptr; }));
    WaitForQuietMap();
    Endless::OnGameWin(30);
    Driver::Wait(2);
    int event = Endless::eventData->id;
    SendScore(OtherPlayer(server), "endless", event, 50);
    // The event lasts 18 hours, so it ends during the sleep while still being shown.
    Sleep(server, 19);
    const auto* page = Endless::GetLeaderCache(event, Endless::bestRank, 0);
    ASSERT_TRUE(page);
    // Both players are on the first page, and with 30 points against 50 the player is second. The
    // test has asked for neither after the sleep, so the game must have renewed them on waking.
    EXPECT_EQ(page->size(), 2u);
    EXPECT_EQ(Endless::GetCurrentMeData()->best_rank, 2);
  });
}

TEST(Boards, WhatTheServerSendsIsChecked) {
  // A negative number, an unknown type and a proper reward. Just the last may remain in each of
  // the records that hold such a list.
  const std::string rewards = R"([{"type":1,"number":-1000},{"type":99,"number":1},{"type":1,"number":5}])";
  EXPECT_EQ(FromJson<EventHT::EventModel>(R"({"join_reward":)" + rewards + "}").join_reward.size(), 1u);
  EXPECT_EQ(FromJson<EventHT::RewardEventInfor>(R"({"reward_gift":)" + rewards + "}").reward_gift.size(), 1u);
  EXPECT_EQ(FromJson<EventHT::ItemLeaderData>(R"({"reward_gift":)" + rewards + "}").reward_gift.size(), 1u);

  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    // Wherever a list has come from, it takes nothing away.
    int before = CurrencyManager::GetGem();
    GameUtils::SaveListGameRewardItem(FromJson<std::vector<GameRewardItem>>(rewards));
    // Of the whole list the 5 gems alone count. Taking the first entry as it stands would cost
    // 1000.
    EXPECT_EQ(CurrencyManager::GetGem(), before + 5);

    // The largest int has to be brought down, as adding one for the next goal would overflow, and
    // the negative level has to be raised to at least 0.
    for (std::string level : {"2147483647", "-5"}) {
      server.Steer(R"({"faults": [{"path": "/event-replay/get_me",
                       "body": "{\"success\":1,\"data\":{\"total_score\":7,\"level_me\":)" +
                   level + R"(}}"}]})");
      ASSERT_EQ(PointsAtServer(), 7);
      EXPECT_GE(Replay::GetCurrentMeData()->level_me, 0);
      EXPECT_LT(Replay::GetCurrentMeData()->level_me, INT_MAX) << "the next goal has a number too";
    }
  });
}

TEST(Boards, ARewardIsPaidOnceAlthoughAnAnswerIsLost) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    Replay::OnGameWin(false);
    Driver::Wait(1);
    server.Steer(
        R"({"events": {"replay": "gone"}, "faults": [{"path": "/event-replay/claim_reward_event", "cut": 0}]})");
    int before = CurrencyManager::GetGem();
    // The server takes the first claim but its answer is lost, so nothing is paid yet. The second
    // visit offers the reward again and pays 40, and the third has nothing to show and adds
    // nothing.
    int paid[] = {0, 40, 40};  // for the first place
    for (int visit = 0; visit < 3; ++visit) {
      Replay::StartGame();
      Driver::Wait(2);
      Action<> show = Replay::CanAutoPopupReward();
      EXPECT_EQ(static_cast<bool>(show), visit < 2);
      show();
      // The answer finds the popup closed, and pays all the same.
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(3);
      EXPECT_EQ(CurrencyManager::GetGem() - before, paid[visit]);
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(1);
    }
  });
}

TEST(Boards, HeadsStandWhereTheBandsBegin) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ArriveAtReplay();
    int asked = 0;
    BandBoardSource::Rows page;
    for (int rank = 1; rank <= 10; ++rank) page.push_back({1000 + rank, rank, 100 - rank});
    Popups::Open<EventReplay::UILeader>([&](EventReplay::UILeader& popup) {
      // A band begins at its first rank and ends before its second number: ranks 1 to 3, then 4 to
      // 10.
      popup.scrollLeaderTotal->InitUI(&page, {.bands = {{1, 4, {}}, {4, 11, {}}},
                                              .itemMe = popup.itemMe,
                                              .load = [&](int next, auto onRows, auto, auto onMaxPage) {
                                                ++asked;
                                                if (next > 1) return onMaxPage();
                                                // The tenth has been overtaken meanwhile.
                                                onRows({{1010, 11, 80}, {1011, 12, 70}});
                                              }});
    });
    Driver::Wait(1);
    auto& board = *Driver::Find("scrollLeaderTotal")->GetComponent<BandBoard>();
    // Ten rows and a head for each of the two bands.
    EXPECT_EQ(board.ItemCount(), 12);
    EXPECT_EQ(board.GroupSizes(), (std::vector<int>{3, 7}));
    Input::Wheel(-30, Stage::ToScreen(board.node()) * board.node().LocalRect().Center());
    Driver::Wait(0.5);
    EXPECT_EQ(asked, 1) << "the wheel comes to the next page, too";
    for (int pull = 0; pull < 2; ++pull) board.onPulled();
    EXPECT_EQ(asked, 2) << "an empty page is the end";
    // Player 1010 is on the board already and is not added again, so the page brings one row: 7 +
    // 1 = 8. Its rank, 12, lies past the last band and still goes into that group.
    EXPECT_EQ(board.GroupSizes(), (std::vector<int>{3, 8}));

    // On a slow network the player pulls again, and the same page comes twice.
    std::vector<int> pages;
    // The answers are kept back, so that the second pull comes while the first is still open.
    std::vector<Action<const BandBoardSource::Rows&>> answers;
    BandBoardSource slow = board.source();
    slow.load = [&](int next, auto onRows, auto, auto) {
      pages.push_back(next);
      answers.push_back(onRows);
    };
    board.InitUI(&page, slow);
    board.onPulled();
    board.onPulled();
    for (const auto& answer : answers) answer({{1011, 12, 70}});
    board.onPulled();
    // Both early pulls ask for page 1. Its two answers may move the count by one page only, or the
    // third pull would skip page 2.
    EXPECT_EQ(pages, (std::vector<int>{1, 1, 2}));
  });
}

TEST(Boards, ATournamentFromItsIntroductionToItsEnd) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && Tournament::GetCurrentMeData(); }));
    WaitForQuietMap();
    MapController::Instance()->isInitAutoPopup = false;  // as in a level
    GamePlay::LevelDataCount count;
    ASSERT_EQ(Tournament::GetIconEvent(Tournament::eventData.get()), "win");
    ASSERT_EQ(Tournament::eventData->join_require, 3);
    server.TakeBodies("");
    Tournament::OnGameWin(count, 500, false);
    Driver::Wait(1);
    EXPECT_EQ(server.TakeBodies("/event-ht/add_score").size(), 0u) << "nobody has told the player yet";

    // Shows the introduction, from which point wins count. It is not offered a second time.
    Tournament::CanAutoPopupIntro()();
    PopupManager::Instance().CloseAllPopups();
    EXPECT_FALSE(Tournament::CanAutoPopupIntro());
    for (int win = 0; win < 3; ++win) Tournament::OnGameWin(count, 500, false);
    Driver::Wait(2);
    EXPECT_EQ(Tournament::GetCurrentMeData()->score, 3);
    EXPECT_EQ(Tournament::scoreCacheAdd, 3);
    Tournament::eventData->count_by = EventHT::EventCountType::Drink;
    AchievementManager::dicFoodServe = {{"cola", 5}, {"tea", 2}};
    AchievementManager::CountServeFood();
    Tournament::OnGameWin(count, 500, false);
    Driver::Wait(2);
    // The score goes from 3 to 5. Counted by wins it would be 4.
    EXPECT_EQ(Tournament::GetCurrentMeData()->score, 5) << "one that counts drinks";
    Tournament::eventData->count_by = EventHT::EventCountType::WinLevel;

    // The gift for joining, whose first answer is lost. The second time it is closed before it opens.
    int before = CurrencyManager::GetGem();
    // The first claim loses its answer and pays nothing, the second pays 5, and the third visit
    // has nothing to offer.
    int paid[] = {0, 5, 5};
    server.Steer(R"({"faults": [{"path": "/event-ht/set_claim_unlock", "cut": 0}]})");
    for (int visit = 0; visit < 3; ++visit) {
      Action<> show = Tournament::CanAutoPopupUnlock();
      EXPECT_EQ(static_cast<bool>(show), visit < 2);
      show();
      // On the second visit the popup is closed after 0.3 seconds, before it has opened. The gift
      // has to be paid even so.
      Driver::Wait(visit == 1 ? 0.3 : 4);
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(2);
      PopupManager::Instance().CloseAllPopups();
      EXPECT_EQ(CurrencyManager::GetGem() - before, paid[visit]);
    }
    MapController::Instance()->ClearAllAutoPopup();
    EventHT::EventController::Instance()->Open();
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("UILeaderHT/leader_item"));
    PopupManager::Instance().CloseAllPopups();

    // The last points reach the server after the end.
    server.Steer(R"({"faults": [{"path": "/event-ht/add_score", "status": 500, "body": "no"}]})");
    Tournament::OnGameWin(count, 500, false);
    Driver::Wait(1);
    server.Steer(R"({"events": {"tournament": "end"}})");
    Tournament::StartGame();
    Driver::Wait(2);
    // The failed win was kept and sent after the end: 5 + 1 = 6.
    EXPECT_EQ(Tournament::GetCurrentMeData()->score, 6);

    server.Steer(R"({"events": {"tournament": "gone"}})");
    Tournament::StartGame();
    Driver::Wait(2);
    Tournament::CanAutoPopupReward()();
    Driver::Wait(4);
    // Measured from before the gift for joining, so its 5 are in the sum beside the 40 for the
    // first place.
    EXPECT_EQ(CurrencyManager::GetGem() - before, 5 + 40);
    EXPECT_EQ(Tournament::HasRewardEventId(), -1);
  });
}

TEST(Boards, WhoHasThePointsIsInTheTournamentThoughItIsOver) {
  GameServer server;
  server.Steer(kStart);
  Phone phone(server, 41);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && Tournament::GetCurrentMeData(); }));
    WaitForQuietMap();
    MapController::Instance()->isInitAutoPopup = false;  // as in a level
    // Marks the introduction as seen, without which the wins below would not be sent.
    Tournament::SetKeyShowIntro(Tournament::eventData->id);
    // Three wins are what joining requires, but the tournament ends before the player has been
    // asked to join.
    for (int win = 0; win < 3; ++win) Tournament::OnGameWin({}, 500, false);
    Driver::Wait(2);
    server.Steer(R"({"events": {"tournament": "end"}})");
    Tournament::StartGame();
    Driver::Wait(2);
    int before = CurrencyManager::GetGem();
    auto arrive = [](Action<> show) {
      show();
      Driver::Wait(4);
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(2);
    };
    auto isOnMap = [] {
      // The button is brought up to date first, since its state may be from before the last popup.
      MapButton::RefreshAll();
      return Driver::IsShown("UIMap/btnTournament");
    };
    EXPECT_TRUE(isOnMap());
    arrive(Tournament::CanAutoPopupUnlock());
    EXPECT_EQ(CurrencyManager::GetGem() - before, 5) << "for joining";
    EXPECT_FALSE(isOnMap()) << "what is left comes by itself";
    arrive(Tournament::CanAutoPopupReward());
    EXPECT_EQ(CurrencyManager::GetGem() - before, 5 + 40) << "and for the first place";
  });
}

TEST(Boards, WhoHasThePointsIsAskedToJoinOnTheFirstArrival) {
  for (bool isOver : {false, true}) {
    SCOPED_TRACE(isOver);
    GameServer server;
    server.Steer(kStart);
    Phone phone(server, 41);
    phone.Run([] {
      ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && Tournament::GetCurrentMeData(); }));
      WaitForQuietMap();
      Tournament::SetKeyShowIntro(Tournament::eventData->id);
      MapController::Instance()->isInitAutoPopup = false;  // as in a level
      for (int win = 0; win < 3; ++win) Tournament::OnGameWin({}, 500, false);
      Driver::Wait(2);
      // Ends the game before it gets to ask, so that the next run is the first arrival at the map
      // with enough points.
      Play::Kill();
    });
    if (isOver) server.Steer(R"({"events": {"tournament": "end"}})");
    phone.Run([] {
      Device::Steer("advert", "none");
      Driver::Until("UIMap/btnPlay2", 30);
      Lessons::Skip();
      auto isAsked = [] { return Driver::IsShown("UIQuestHT"); };
      // Other popups may come first. Each round waits a second for the right one, closes what is
      // there and lets the map open the next, twenty times at most.
      for (int popup = 0; popup < 20 && !WaitFor(isAsked, 1); ++popup) {
        PopupManager::Instance().CloseAllPopups();
        PopupManager::Instance().CheckShowMapAutoPopup();
      }
      EXPECT_TRUE(isAsked());
    });
  }
}

TEST(Boards, TwoGamesMeet) {
  GameServer server;
  server.Steer(kStart);
  OtherPlayer ann(server, "ann"), ben(server, "ben");
  auto ask = [&](const OtherPlayer& who, const std::string& action, const std::string& fields = "") {
    return server.Post("/event-replay/" + action, "{" + fields + "}", who.token);
  };
  int event = static_cast<int>(ask(ann, "get_current").Find("id")->AsInt());
  std::string id = "\"event_id\": " + std::to_string(event);
  auto add = [&](const OtherPlayer& who, int score, const std::string& time) {
    SendScore(who, "replay", event, score, time);
  };
  add(ann, 2, "1.5");
  add(ben, 5, "1.5");
  // Under the same time 6 replaces 5. Adding them would give 11.
  add(ben, 6, "1.5");  // the same again, with one more
  // The refusal comes back as an exception from Post, and the board below shows that Ben's 6
  // points are left as they were.
  EXPECT_THROW(add(ben, 5000, "2.5"), std::runtime_error) << "nobody wins so much";
  // Both players have to see the same board, and the rank that each is told has to agree with it:
  // Ben first, Ann second.
  for (const OtherPlayer* who : {&ann, &ben}) {
    Json board = ask(*who, "get_leaderboard", id + ", \"page\": 0");
    ASSERT_EQ(board.Size(), 2u);
    EXPECT_EQ(board.Items()[0].Find("user_id")->AsInt(), ben.id);
    EXPECT_EQ(board.Items()[0].Find("score")->AsInt(), 6);
    EXPECT_EQ(ask(*who, "get_me", id).Find("total_rank")->AsInt(), who == &ben ? 1 : 2);
  }
}
