/*
 * Plays ball sort by taps on a simulated phone and checks the score, the state, the clock and the
 * boosters. PlayBallSort sets up a server and a phone, opens the game from the hub and then hands
 * control to the test's own function. The tests take a list of moves from Solution and play it
 * with Make, where a move is a tap on the tube to lift from and a tap on the tube to drop into. A
 * solution belongs to one stage, so it is asked for again when the next one begins.
 */
#include <gtest/gtest.h>

#include "SourceFolder.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/minigames/ball_sort/GameManager.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"
#include "tools/robot/hands/MiniGameHands.h"

using namespace Quenmara::MiniGame::BallSort::Data;

namespace {

GameManager& Game() { return Present(GameManager::Instance()); }
void TapTube(int tube) { Driver::Tap("tube" + std::to_string(tube) + "/tap"); }

using Moves = MiniGameHands::Moves;
Moves Solution() { return MiniGameHands::BallSortSolution(SOURCE_FOLDER); }

// Plays the moves from "from" up to but not including "to", so (done, done + 1) is a single move.
// The pause follows the second tap: 0.4 lets the ball land, 0 starts the next move while it still
// flies.
void Make(const Moves& moves, size_t from, size_t to, double pause = 0.4) {
  for (size_t i = from; i < to; ++i) {
    TapTube(moves[i].first);
    TapTube(moves[i].second);
    Driver::Wait(pause);
  }
}

// Four entries of the list make one tube, so 12 entries count as 3.
int Tubes() { return static_cast<int>(Game().board().types().size()) / 4; }

// Somebody who opens ball sort and knows its rules.
void PlayBallSort(const std::function<void()>& play) {
  // Declared before the phone that uses it, so it is also destroyed after it.
  GameServer server;
  Phone phone{server, 40};
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    // Pays for the extra time and the second chances that some tests buy.
    CurrencyManager::AddGem(1000);
    DataManager::Get().minigame.SetBallSortFirstTimePlay(1);
    Popups::Open<UIMiniGame>();
    Driver::Wait(1);
    Driver::Tap("BallSort/btnPlay");
    Driver::Wait(1);
    // A failed assertion leaves this function, so the test's own part does not run without a game.
    ASSERT_TRUE(GameManager::Instance());
    play();
  });
}

}  // namespace

// By taps through twenty stages: each is won once, and scores each of its tubes once.
TEST(BallSort, IsPlayedThroughAllDifficulties) {
  PlayBallSort([] {
    int score = 0;
    for (int stage = 1; stage <= 20; ++stage) {
      ASSERT_EQ(Game().currentLevelPlay, stage);
      Moves moves = Solution();
      // A finished tube brings 10 points at badge 0 and 50 at badge 4. The badge and the tubes are
      // read before the moves, while they still belong to this stage.
      int point = 10 * (Game().Badge() + 1);
      score += Tubes() * point;
      Make(moves, 0, moves.size());
      ASSERT_EQ(Game().State(), GameState::WIN);
      EXPECT_EQ(Game().currentScore, score);
      Driver::Wait(1.4);
    }
    EXPECT_EQ(Game().Badge(), 4);
  });
}

// The next balls are on their way before the last has landed.
TEST(BallSort, QuickMovesWinOnce) {
  PlayBallSort([] {
    Moves first = Solution();
    // 0.05 seconds is too short for the ball to land, so the next tap meets it in flight.
    Make(first, 0, 1, 0.05);
    TapTube(first[0].second);  // catches it in the air
    Driver::Wait(0.3);
    EXPECT_EQ(Game().State(), GameState::PLAYING);
    // The caught ball is put down in the same tube, and undo takes the whole move back before the
    // loop plays the stage from its start.
    TapTube(first[0].second);
    Driver::Tap("MiniGameUndo");
    Driver::Wait(0.6);

    for (int stage = 1; stage <= 3; ++stage) {
      Moves moves = Solution();
      Make(moves, 0, moves.size(), 0);
      EXPECT_EQ(Game().State(), GameState::MOVING);
      Driver::Wait(0.4);
      EXPECT_EQ(Game().State(), GameState::WIN);
      Driver::Wait(1.4);
      // One stage further and not two, though the taps came faster than the balls.
      EXPECT_EQ(Game().currentLevelPlay, stage + 1);
    }
    EXPECT_EQ(Game().State(), GameState::PLAYING);
  });
}

TEST(BallSort, TheClockWaitsForABallInTheAir) {
  PlayBallSort([] {
    Moves moves = Solution();
    // The last move is left out, so that the winning ball can be in the air when the time ends.
    Make(moves, 0, moves.size() - 1);
    TapTube(moves.back().first);
    Game().StartTimer(0.01f, 0.1f);
    Driver::Wait(0.05);
    TapTube(moves.back().second);
    Driver::Wait(0.1);
    // The time is up but the loss is not final: the ball lands during the next wait and turns it
    // into a win, with no offer on the screen.
    EXPECT_EQ(Game().State(), GameState::LOSE);
    Driver::Wait(0.4);
    EXPECT_EQ(Game().State(), GameState::WIN);
    EXPECT_FALSE(Game().HasPanel());
    // So does the next stage for somebody who looks elsewhere.
    App::onFocus(false);
    // Far longer than the 1.4 seconds in which the next stage otherwise comes, and still the state
    // stays WIN.
    Driver::Wait(5);
    App::onFocus(true);
    EXPECT_EQ(Game().State(), GameState::WIN);
    EXPECT_EQ(Game().LevelReached(), 1) << "it counts, even if the run ends now";
    Driver::Tap("pausePanel/btnBack");
    Driver::Wait(1.4);
    EXPECT_EQ(Game().State(), GameState::PLAYING);

    // One that wins nothing only puts the offer off. More time goes on with the same board.
    moves = Solution();
    TapTube(moves[0].first);
    Game().StartTimer(0.01f, 0.1f);
    Driver::Wait(0.05);
    TapTube(moves[0].second);
    Driver::Wait(0.1);
    EXPECT_FALSE(Game().HasPanel());
    Driver::Wait(1);
    Driver::Tap("moreTime/btnGem");
    Driver::Wait(0.2);
    EXPECT_EQ(Game().State(), GameState::PLAYING);
    EXPECT_NEAR(Game().timer->Left(), 0.4, 0.02);
    EXPECT_TRUE(Game().board().HasMoved());
    // Goes on from the second move, since the first one is still on the board.
    Make(moves, 1, moves.size());
    EXPECT_EQ(Game().State(), GameState::WIN);
  });
}

// What a stage has brought is taken back with it, and no booster is spent on nothing.
TEST(BallSort, BoostersAndASecondChance) {
  PlayBallSort([] {
    DataMiniGame& saved = DataManager::Get().minigame;
    // Nothing has been moved yet, so both taps are free: three of each booster remain, six in all.
    Driver::Tap("MiniGameUndo");
    Driver::Tap("MiniGameReset");
    EXPECT_EQ(saved.MiniGameUndo() + saved.MiniGameReset(), 6);

    Moves moves = Solution();
    size_t done = 0;
    while (Game().currentScore == 0) Make(moves, done, done + 1), ++done;
    // A copy, to be compared after the second chance, which must bring back the same stage.
    auto types = Game().board().types();
    Driver::TapTwice("MiniGameUndo");  // a quick finger means one tap
    // The points go at once, while the ball is still on its way back.
    EXPECT_EQ(Game().currentScore, 0);
    EXPECT_EQ(Game().State(), GameState::MOVING);
    Driver::Wait(0.6);
    EXPECT_EQ(saved.MiniGameUndo(), 2);
    Make(moves, done - 1, done);
    EXPECT_EQ(Game().currentScore, 10);

    // The lifted ball may be the one that goes back.
    TapTube(moves[done].first);
    TapTube(moves[done].second);
    Driver::Wait(0.4);
    // Lifts a ball from the target tube if the board allows it; undo has to cope with both cases.
    if (Game().board().CanLift(moves[done].second)) TapTube(moves[done].second);
    Driver::Tap("MiniGameUndo");
    Driver::Wait(0.6);

    size_t tubes = Game().board().tubes().size();
    for (int room = 1; room <= 3; ++room) {
      Driver::TapTwice("MiniGameAddTube");
      Driver::Wait(0.5);
      // The first booster adds a tube with room for one ball, and the next two enlarge that same
      // tube to 2 and 3. So the count rises once.
      EXPECT_EQ(Game().board().tubes().size(), tubes + 1);
      EXPECT_EQ(Game().board().tubes().back().currentBallMax, room);
    }
    EXPECT_EQ(saved.MiniGameAddTube(), 0);

    Driver::Tap("MiniGameReset");
    Driver::Wait(0.5);
    EXPECT_EQ(Game().currentScore, 0);
    EXPECT_FALSE(Game().board().HasMoved());
    // Reset takes back the moves and the points but leaves the tube that was paid for.
    EXPECT_EQ(Game().board().tubes().size(), tubes + 1);

    Make(moves, 0, done);
    EXPECT_EQ(Game().currentScore, 10);
    Game().StartTimer(0.01f, 0.1f);
    Driver::Wait(1);
    Driver::Tap("moreTime/btnNo");
    Driver::Wait(0.6);
    Driver::Tap("secondChance/btnGem");
    Driver::Wait(0.5);
    EXPECT_EQ(Game().currentScore, 0);
    EXPECT_EQ(Game().board().types(), types);
    Make(moves, 0, moves.size());
    EXPECT_EQ(Game().State(), GameState::WIN);
  });
}

// Which takes back the points that its stage has brought.
TEST(BallSort, ASecondChanceTakesNoGiftAway) {
  PlayBallSort([] {
    int goal = Game().Rules().milestones[0].goal_score;
    // One point short of the first gift, so the first finished tube passes the goal.
    Game().AddScore(goal - 1);
    Moves moves = Solution();
    for (size_t done = 0; Game().currentScore < goal; ++done) Make(moves, done, done + 1);
    Game().StartTimer(0.01f, 0.1f);
    Driver::Wait(1);
    Driver::Tap("moreTime/btnNo");
    Driver::Wait(0.6);
    Driver::Tap("secondChance/btnGem");
    Driver::Wait(0.5);
    EXPECT_EQ(Game().currentScore, goal - 1);
    Driver::Tap("btnPause");
    Driver::Wait(0.6);
    Driver::Tap("pausePanel/btnQuit");
    Driver::Wait(1);
    // The score is below the goal again, yet the gift that was reached can still be claimed.
    EXPECT_TRUE(Driver::IsShown("finish/btnClaim"));
  });
}

TEST(BallSort, TestersWinAStageAtATap) {
  PlayBallSort([] {
    Game().SkipLevel();  // opens their panel
    int tubes = Tubes();
    Driver::Tap("cheatPanel/btnWin");
    // The second tap comes before the next stage and must not win again: the score is one point
    // per tube, counted once.
    Driver::Tap("cheatPanel/btnWin");
    EXPECT_EQ(Game().currentScore, tubes);
    Driver::Wait(1);
    EXPECT_EQ(Game().currentLevelPlay, 2);
    Driver::Tap("cheatPanel/btnLose");
    Driver::Wait(0.5);
    EXPECT_TRUE(Driver::IsShown("finish/btnReplay"));
    EXPECT_EQ(Game().LevelReached(), 1);
  });
}
