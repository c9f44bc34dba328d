/*
 * Checks the rules of the ball board on small layouts, solves the shipped stages with their own
 * solutions, and tests how damaged data is refused. A Board takes the number of tubes and a flat
 * list of colours, four to a tube from the bottom up; tubes beyond the list start empty. Move and
 * Undo change the board and return a Flight that tells which way the ball went and what it scored,
 * so the tests read both the Flight and the tubes.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

#include "SourceFolder.h"
#include "engine/data/Files.h"
#include "game/minigames/ball_sort/BallSortGameData.h"
#include "game/minigames/ball_sort/Board.h"

using namespace Quenmara::MiniGame::BallSort::Data;

// Offered with each move, but paid out just by the one that completes a tube.
static constexpr int kPoint = 20;

static std::vector<int> Colours(const Tube& tube) {
  std::vector<int> colours;
  for (const Ball& ball : tube.balls) colours.push_back(ball.type);
  return colours;
}

// The last two balls go home at once: the tube scores by the move that fills it, and by that alone.
TEST(BallSortBoard, ATubeIsScoredOnce) {
  // Tube 0 holds 1 1 2 2 and tube 1 holds 2 2 1 1. The two 2s step aside into tube 2, then the two
  // 1s fill tube 0.
  Board board(5, {1, 1, 2, 2, 2, 2, 1, 1});
  Flight away1 = board.Move(0, 2, kPoint), away2 = board.Move(0, 2, kPoint);
  Flight home1 = board.Move(1, 0, kPoint), home2 = board.Move(1, 0, kPoint);
  EXPECT_EQ(away1.point + away2.point + home1.point, 0);
  EXPECT_EQ(home2.point, kPoint);
  // Balls are numbered by their place in the list: tube 1 starts with balls 4 to 7, so 7 leaves
  // first and 6 follows into the top place, slot 3.
  EXPECT_EQ(home1.ball, 7);
  EXPECT_EQ(home2.ball, 6);
  EXPECT_EQ(home2.slot, 3);
  EXPECT_FALSE(board.CanLift(0));  // finished
  EXPECT_FALSE(board.IsComplete());
  board.Move(2, 1, kPoint);
  EXPECT_EQ(board.Move(2, 1, kPoint).point, kPoint);
  EXPECT_TRUE(board.IsComplete());
}

TEST(BallSortBoard, BallsGoOntoTheirLikeOrIntoAnEmptyTube) {
  Board board(5, {1, 2, 3, 4, 3, 2, 1, 4, 1, 1, 2, 3});
  EXPECT_FALSE(board.CanMove(0, 0));
  EXPECT_FALSE(board.CanMove(0, 1));  // its like lies there, but the tube is full
  EXPECT_TRUE(board.CanMove(0, 3));
  // The 4 leaves a 3 on top of tube 0 and a free place above it. So the 3 of tube 2 fits there,
  // while tube 3 now takes nothing but a 4.
  board.Move(0, 3, kPoint);
  EXPECT_FALSE(board.CanMove(2, 3));
  EXPECT_TRUE(board.CanMove(1, 3));
  EXPECT_TRUE(board.CanMove(2, 0));
}

// Back in the order in which they came, with what they had scored.
TEST(BallSortBoard, MovesAreTakenBackOneByOne) {
  Board board(5, {1, 1, 1, 2, 2, 2, 2, 1});
  board.Move(0, 2, kPoint);
  board.Move(1, 0, kPoint);
  board.Move(2, 1, kPoint);
  // The last move went from 2 to 1, so the flight back goes from 1 to 2 and carries the points to
  // be taken away.
  Flight last = board.Undo();
  EXPECT_EQ(last.from, 1);
  EXPECT_EQ(last.to, 2);
  EXPECT_EQ(last.point, kPoint);
  EXPECT_EQ(board.Undo().point, kPoint);
  EXPECT_EQ(Colours(board.tubes()[1]), (std::vector{2, 2, 2, 1}));
  board.Undo();
  EXPECT_FALSE(board.HasMoved());
  EXPECT_EQ(Colours(board.tubes()[0]), (std::vector{1, 1, 1, 2}));
}

// A tube that was added grows from one place to four, must be emptied to win, and outlives a restart.
TEST(BallSortBoard, AnAddedTubeIsNoneToFinishBeforeItIsWhole) {
  Board board(5, {1, 1, 1, 1, 2, 2, 2, 2});
  // The new tube has index 5 and room for one ball. Left empty, it does not stand in the way of
  // winning.
  board.AddTube();
  EXPECT_TRUE(board.IsComplete());
  Board mixed(5, {1, 1, 1, 2, 2, 2, 2, 1});
  mixed.AddTube();
  // One ball fills the added tube, yet it does not count as finished: with the 2 in it the board
  // stays incomplete, even after tube 0 has been scored.
  mixed.Move(0, 5, kPoint);
  EXPECT_TRUE(mixed.tubes()[5].IsFull());
  EXPECT_EQ(mixed.Move(1, 0, kPoint).point, kPoint);
  EXPECT_FALSE(mixed.IsComplete());
  // A restart returns the points scored so far, here those of one tube, so that they can be taken
  // back.
  EXPECT_EQ(mixed.Restart(), kPoint);
  EXPECT_EQ(mixed.tubes()[5].currentBallMax, 1);
  EXPECT_TRUE(mixed.tubes()[5].IsEmpty());
  EXPECT_EQ(Colours(mixed.tubes()[0]), (std::vector{1, 1, 1, 2}));
}

// Each stage that is shipped can be sorted, and none is easier than the one before it.
TEST(BallSortStages, EachIsSolvedByItsSolutionAndTheyGrow) {
  const std::string folder = SOURCE_FOLDER "/content/minigames/BallSort/";
  auto config = FromJson<LevelConfig>(Files::Read(folder + "level_config_new.json").value());
  ASSERT_EQ(config.Mistake(), "");
  // Kept outside both loops, so the first stage of a difficulty is also compared with the last one
  // of the difficulty before it.
  size_t before = 0, count = 0;
  for (const LevelDifficulty& difficulty : config.level_dificulty)
    for (int stage = difficulty.min_level; stage <= difficulty.max_level; ++stage, ++count) {
      std::string file = "LevelData/" + difficulty.source_dir + "/level_" + std::to_string(stage) + ".json";
      SCOPED_TRACE(file);
      Json json = Json::Parse(Files::Read(folder + file).value());
      auto data = FromJson<LevelData>(json);
      ASSERT_TRUE(data.IsSound());
      Board board(data.numStack, data.bubbleTypes);
      std::istringstream solution(json.Find("solution")->AsText());
      size_t moves = 0;
      for (std::string move; solution >> move; ++moves) {
        // A move is written like "3>0". Reading the first number stops at the sign, and the second
        // begins right after it.
        int from = std::stoi(move), to = std::stoi(move.substr(move.find('>') + 1));
        // Each move is tested before it is made, so a faulty solution stops at the move that
        // breaks the rules.
        ASSERT_TRUE(board.CanLift(from) && board.CanMove(from, to)) << move;
        board.Move(from, to, 1);
      }
      EXPECT_TRUE(board.IsComplete());
      EXPECT_GE(moves, before);
      before = moves;
    }
  // Without the count, a gap in the ranges of stages would go unnoticed.
  EXPECT_EQ(count, 100);
}

TEST(BallSortConfig, FindsARangeForEveryLevelAndRefusesWhatCannotBePlayed) {
  const LevelDifficulty easy{.level_difficulty = "easy", .time = 10, .max_level = 2, .min_level = 1};
  LevelConfig config{.price_nmt = {1},
                     .time_added_percent = 25,
                     .user_level = {{1, 3, {"easy"}}, {3, 5, {"easy", "easy"}}},
                     .level_dificulty = {easy},
                     .rewards = {{}, {}},
                     .price_nsc = {1}};
  EXPECT_EQ(config.Mistake(), "");
  // Level 3 lies in both ranges and the first one wins; level 9 is beyond the last range and gets
  // that one. Comparing addresses shows that it is the very entry of the config.
  EXPECT_EQ(&config.RangeOf(3), &config.user_level[0]);
  EXPECT_EQ(&config.RangeOf(9), &config.user_level[1]);
  // Names must match to the letter: "Easy" is not the "easy" that the config defines.
  config.user_level[1].level_difficulty[1] = "Easy";
  EXPECT_NE(config.Mistake(), "");

  LevelData stage{5, {1, 2, 2, 1}};
  EXPECT_TRUE(stage.IsSound());
  // In turn: a tube that is not full, too few tubes, too many, a colour out of range, and no
  // balls.
  for (LevelData damaged :
       {LevelData{5, {1, 2, 2}}, {4, {1, 2, 2, 1}}, {12, {1, 2, 2, 1}}, {5, {1, 2, 2, 99}}, {5, {}}})
    EXPECT_FALSE(damaged.IsSound());
}
